/*
 * Keeps the choices made on one game's card and puts them into the data pool when the game is
 * started. The node's name decides everything: for "GameInfoRace", Game is "Race", the settings
 * stand under "ChallengerRace", and StartGame carries "ChallengerRaceGame". Clicking a card closes
 * its siblings and, after a short delay, may bring up the guide.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>The card of one game, named "GameInfo" and the game. It opens in place and hands its settings to the game's judge.</summary>
public sealed class GameInfo : Component
{
    const float OpenSeconds = 0.25f;

    [At(".")] readonly States looks = null!;
    [At("Body/ExpendPanel/Marker/ButtonSelect")] readonly ButtonSelect markers = null!;
    [At("Body/ExpendPanel/Start")] readonly Button start = null!;
    BaseData data = null!;
    int launcherType;

    public int MarkerNumber { get; private set; }

    /// <summary>
    /// Cuts off the first eight characters, so a node with a shorter name makes this throw.
    /// </summary>
    string Game => Node.Name[nameof(GameInfo).Length..];

    string Mode => "Challenger" + Game;

    /// <summary>A fresh node of the data pool, in place of the one from the last time.</summary>
    internal static BaseData CreateData(string key)
    {
        // Dropping the old node first keeps settings of an earlier visit from showing up in the
        // new one.
        DataPool.DeleteChild(key);
        return DataPool.CreateChildData(key, key)!;
    }

    /// <summary>
    /// The child is made at the first start and overwritten at later ones.
    /// </summary>
    internal static void Store(BaseData parent, string key, int value) =>
        (parent.FindChild(key) ?? parent.CreatChildData(key, value)).Value = value;

    public void OnClickStart()
    {
        // Both settings are stored before the event, so that they are there for whoever handles
        // it.
        Store(data, "MarkerNumber", MarkerNumber);
        Store(data, "LauncherType", launcherType);
        EventMachine.SendEvent(ChallengerEventID.StartGame, Mode + "Game");
    }

    protected override void OnCreate()
    {
        data = CreateData(Mode);
        markers.Changed += OnSetMarkerNumber;
        // Takes over the selection that the buttons begin with, as Changed has not told of it.
        OnSetMarkerNumber();
    }

    void OnSetMarkerNumber() => MarkerNumber = int.Parse(markers.Select, CultureInfo.InvariantCulture);

    /// <param name="type">0 is the infrared beam, 1 the beads.</param>
    void OnSetLauncherType(int type) => launcherType = type;

    void OnInfoCardClicked()
    {
        foreach (var card in Node.Parent!.GetAll<GameInfo>()) card.looks.Set("open", card == this);
        Scene.Focus.Set(start);
        Scene.Tweens.Delay(this, OpenSeconds, OnInfoCardClickedAnimEnd);
    }

    void OnInfoCardClickedAnimEnd()
    {
        // During the delay another card may have been opened or the panel may have begun to leave;
        // then no guide comes up.
        if (looks.IsActive("open") && !Node.GetInParents<InfoPanel>()!.IsLeaving)
            FindGuide()?.ShowOnce(Game == "Race" ? StatisticType.SingleChallengeRaceGuide : StatisticType.SingleChallengeShootGuide);
    }

    void OnGameGuideButtonClick() => FindGuide()?.Show();

    /// <summary>
    /// Finds the guide by the game's name, such as "Panels/RaceGameGuide". A game without one is
    /// logged and gives null, and the callers then do nothing.
    /// </summary>
    GuidePanel? FindGuide()
    {
        var guide = Node.GetInParents<ViewChallenger>()!.Node.Find($"Panels/{Game}GameGuide")?.Get<GuidePanel>();
        if (guide is null) Debuger.LogError($"UnSupported mode name:{Node.Name}");
        return guide;
    }
}
