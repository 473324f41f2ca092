using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The colour that a player has from its seat, and its robot from the player. Made in the player's constructor.</summary>
sealed class PlayerColor
{
    readonly BattlePlayer mPlayer;
    readonly Synced<int> mColorID;

    public PlayerColor(BattlePlayer player)
    {
        mPlayer = player;
        mColorID = player.Sync(-1, isValid: static color => color == -1 || BattleValues.IsColor(color));
        CmdSetColorID = player.Command<int>(_ => mColorID.Repeat());   // the seat decides, whatever the command says
    }

    public Action<int> CmdSetColorID { get; }

    public int ColorID { get => mColorID.Value; set => mColorID.Value = value; }

    /// <summary>Gives the own player's robot the colour, when the player starts.</summary>
    public void Show()
    {
        CmdSetColorID(ColorID);
        if (BattleValues.IsColor(ColorID)) mPlayer.mController.SendRobotColor(GlobeValue.CommonRobotColors[ColorID]);
    }
}
