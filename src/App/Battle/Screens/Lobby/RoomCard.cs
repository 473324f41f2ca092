using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>A machine's room in the lobby: its mode, its players, and a button or the reason why it can't be joined.</summary>
public sealed class RoomCard : Component
{
    /// <summary>How many players the card has space for.</summary>
    const int MostPlayers = 6;

    [At("Button")] readonly Button join = null!;
    [At("InBattle")] readonly Node playing = null!;
    [At("MaxNum")] readonly Node full = null!;
    [At("Players")] readonly Node players = null!;
    [At("InfoPanels")] readonly Node pictures = null!;

    /// <summary>The room, as it was first announced.</summary>
    public RoomInfo Room { get; private set; } = null!;

    /// <summary>Seconds since the last announcement.</summary>
    public float Clock { get; set; }

    /// <summary>Until when it can't be joined, because another room was in its place.</summary>
    public double RestsUntil { get; set; }

    public Button Join => join;

    protected override void OnCreate()
    {
        for (int i = 0; i < MostPlayers; i++) players["Player"].Clone().Name = $"player{i}";
    }

    public void Show(RoomInfo room)
    {
        Room = room;
        Node.Name = $"{room.Mode}[{room.Ip}]";
        Node.Active = true;
        foreach (var picture in pictures.Children) picture.Active = picture.Name == $"InfoPanels{room.Mode}";
        join.Interactable = BattleJudge.Knows(room.Mode);
        Refresh(room);
    }

    public void Refresh(RoomInfo now)
    {
        Clock = 0;
        playing.Active = now.IsPlaying;
        full.Active = !now.IsPlaying && now.Num >= now.MaxNum;
        join.Node.Active = !playing.Active && !full.Active;
        if (!join.Node.Active && Scene.Focus.Current == join) Scene.Focus.Set(null);   // or it would go to another room's button
        for (int i = 0; i < MostPlayers; i++)
        {
            var slot = players.Children[i + 1];
            slot.Active = i < now.Num;
            if (!slot.Active) continue;
            slot.Get<Text>("Name").Value = now.PlayerNames[i];
            slot.Get<PlayerPicture>("Head").Avatar = now.PlayerHeads[i];
        }
    }

    void OnJoin()
    {
        if (Scene.Time < RestsUntil) Toast.Tell("battle_lobby_moved", ToastSheme.Normal);
        else if (UIEventBlock.EventBlock(wiat: false)) Room.Enter();
    }
}
