/*
 * Listens to the bus and translates events into named figures for AnalyticTool. Initilize starts
 * the tool, sets a clock for the installation report and makes the subscriptions; the handlers
 * then choose a label and pass it on. Used and Count send single events and drop a null label,
 * which is how handlers leave out what isn't counted. Duration sends the begin or the end of a
 * timed figure. Two fields carry state between events: the module opened last and whether a
 * challenge is on.
 */
using System.Globalization;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using Wheelhouse.Services;
using Wheelhouse.Usage;
using static Wheelhouse.Frame.CommonEventID;
using static Wheelhouse.Frame.ModuleType;
using static Wheelhouse.Shell.APPEventID;
using static Wheelhouse.Shell.BaseEventID;
using Attributes = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace Wheelhouse.Shell;

/// <summary>Turns what happens on the bus into usage figures.</summary>
sealed class AnalyticManager : ConsentedComponent
{
    const int Searching = 1;

    /// <summary>
    /// Set when a single-player, battle or lab view opens and not reset on closing. Other views,
    /// such as settings, leave it alone, so shots still count while one of them is open.
    /// </summary>
    ModuleType mCurrModuleType;

    /// <summary>Whether the menu has been reached once.</summary>
    bool _IsFirstEnterMenu;

    bool _EnterChallenger;

    protected override void Initilize()
    {
        AnalyticTool.Start();
        AtEnd(AnalyticTool.End);
        ClockMachine.It.CreateClock(2, ReportInstallation);

        this.Bus(Event_Analytic, OnAnalytic);
        this.Bus(Event_AnalyticEventWithDict, OnAnalyticEventWithDict);
        this.Bus(Event_AnalyticEventBeginOrEnd, OnAnalyticEventBeginOrEnd);
        this.Bus(Event_UIView_Open, OnViewOpen);
        this.Bus(Event_UIView_Close, OnViewClose);
        this.Bus(Event_RobotTakePhoto, OnRobotTakePhoto);
        this.Bus(Event_RobotRecordVideo, OnRobotRecordVideo);
        this.Bus(SPEventID.Event_RobotAutoFollowStateChange, OnAutoFollowStateChange);
        this.Bus(Event_RobotVoice, OnRobotVoice);
        this.Bus(SPEventID.Event_UI2RobotCameraDigitalZoom, OnSingleCameraDigitalZoom);
        this.Bus(BattleEventID.EventID_UI2RobotCameraDigitalZoom, OnBattleCameraDigitalZoom);
        this.Bus(SPEventID.Event_UI2RobotCustomSkill, OnCustomSkill);
        this.Bus(Event_RobotFire, OnRobotLauncher);
        this.Bus(BattleEventID.EventID_EnterBattle, OnBattleBegin);
        this.Bus(ChallengerEventID.StartChallengerMode, OnChallengerStateStart);
        this.Bus(ChallengerEventID.EndChallengerMode, OnChallengerStateEnd);
    }

    static void ReportInstallation()
    {
        var version = One("version", Application.Version);
        // The version figure goes out only when the stored version differs from the running one,
        // while the startup figure below goes out on every report. The device figure is sent once,
        // guarded by its stored key.
        if (ZylPlayerPrefs.GetString(nameof(qx_app_version)) != Application.Version)
        {
            ZylPlayerPrefs.SetString(nameof(qx_app_version), Application.Version);
            AnalyticTool.Event(nameof(qx_app_version), version);
        }
        AnalyticTool.Event("qx_app_version_startup", version);
        if (ZylPlayerPrefs.HasKey(nameof(qx_app_device_type))) return;
        ZylPlayerPrefs.SetString(nameof(qx_app_device_type), ZylPlatform.DeviceModel);
        AnalyticTool.Event(nameof(qx_app_device_type), Many(("type", ZylPlatform.Name), ("model", ZylPlatform.DeviceModel)));
    }

    /// <summary>The id comes first, and says what the values after it mean. An id that isn't listed here is left out.</summary>
    void OnAnalytic(object?[] args)
    {
        // A case matches only if the id and the types of the values after it fit. Further values
        // are ignored, and a call with a missing or differently typed value sends nothing.
        switch (args)
        {
            case [nameof(qx_app_enter_menu_time), bool begins, ..]: EnterMenu(begins); break;
            case [nameof(qx_app_function_stay_duration), string function, bool begins, ..]: StayInFunction(function, begins); break;
            case [nameof(qx_app_wifi_mode), string mode, ..]: ChooseLink(mode); break;
            // Here the bool comes before the string, unlike in the stay duration above; senders
            // have to keep to each id's own order.
            case [nameof(qx_app_wifi_mode_duration), bool begins, string mode, ..]: StayInLink(mode, begins); break;
            case [nameof(qx_app_page), string page, ..]: OpenWebPage(page); break;
            case [nameof(qx_app_battle_function_usage), string function, ..]: Count(qx_app_battle_function_usage, function); break;
        }
    }

    /// <summary>How long the first way into the menu takes; the later ones don't count.</summary>
    void EnterMenu(bool begins)
    {
        if (_IsFirstEnterMenu) return;
        Duration(qx_app_enter_menu_time, begins, One("label", ZylPlatform.DeviceModel));
        // A begin leaves the flag false and an end sets it. If the first load is broken off, no
        // end arrives, so the next entry begins again; after the first end, later entries return
        // above.
        _IsFirstEnterMenu = !begins;
    }

    static void ChooseLink(string mode) => AnalyticTool.Event(nameof(qx_app_wifi_mode), One("mode", mode));

    static void StayInLink(string mode, bool begins) => Duration(qx_app_wifi_mode_duration, begins, One("mode", mode));

    static void OpenWebPage(string page)
    {
        // Pages other than these two are not counted.
        if (page is "kestrova_videocourses" or "kestrova_programeguide") Count(qx_app_page, page);
    }

    static void OnAnalyticEventWithDict(string id, Attributes? attributes) => AnalyticTool.Event(id, attributes);

    static void OnAnalyticEventBeginOrEnd(bool begins, string id, Attributes? attributes)
    {
        if (begins) AnalyticTool.EventBegin(id);
        else AnalyticTool.EventEnd(id, attributes);
    }

    static void StayInFunction(string name, bool begins)
    {
        bool isChallenge = name is "single_challenge_shoot" or "single_challenge_race";
        // Both lab names are timed under one label, so the renaming has to come before the test
        // below.
        if (name == "lab_myprograme") name = "lab_road_to_mastery";
        // A challenge is counted as used at its beginning and timed as well:
        // "single_challenge_race" sends a usage event and a begin, then only an end. The other
        // listed names are just timed, and unlisted ones are ignored.
        if (isChallenge && begins) Used(name);
        if (isChallenge || name is "battle_race" or "battle_arena" or "lab_road_to_mastery")
            Duration(qx_app_function_stay_duration, begins, One("label", name));
    }

    void OnViewOpen(ModuleType view)
    {
        // Views without a label give null, which Count drops. MT_Battle is thus not counted as a
        // page but timed by StayInModule, while MT_Setting is counted and not timed.
        Count(qx_app_page, view switch
        {
            MT_Setting => "setting",
            MT_Account => "account",
            MT_MediaLibrary => "medialibrary",
            MT_Bulletin => "bulletin",
            MT_Support => "support",
            _ => null,
        });
        StayInModule(view, begins: true);
    }

    void OnViewClose(ModuleType view) => StayInModule(view, begins: false);

    void StayInModule(ModuleType view, bool begins)
    {
        if (view switch { MT_SinglePlayer => "single", MT_Battle => "battle", MT_LAB => "lab", _ => null } is not { } label) return;
        if (begins) mCurrModuleType = view;
        Duration(qx_app_module_stay_duration, begins, One("label", label));
    }

    static void OnRobotTakePhoto() => Used("common_take_photo");

    static void OnRobotRecordVideo() => Used("common_record_video");

    static void OnAutoFollowStateChange(int state) => Used(state == Searching ? "single_auto_follow" : null);

    /// <summary>
    /// Only the change to the close zoom counts; going back gives null and sends nothing.
    /// </summary>
    static void OnSingleCameraDigitalZoom(int zoom) => Used(zoom == CameraZoom.Close ? "single_zoom" : null);

    static void OnBattleCameraDigitalZoom(int zoom) => Count(qx_app_battle_function_usage, zoom == CameraZoom.Close ? "battle_zoom" : null);

    void OnCustomSkill() => Used(_EnterChallenger ? "single_challenge_custom_skill" : "single_custom_skill");

    void OnChallengerStateStart() => _EnterChallenger = true;

    void OnChallengerStateEnd() => _EnterChallenger = false;

    static void OnRobotVoice(bool on)
    {
        // Switching on sends a usage event and begins the timing; switching off only ends it.
        if (on) Used("single_switch_audio");
        Duration(qx_app_function_stay_duration, on, One("label", "single_audio_open"));
    }

    void OnRobotLauncher()
    {
        if (mCurrModuleType != MT_SinglePlayer) return;
        Count(qx_app_single_shoot, GameRules.Alone.Gun.Value == ZylGunType.WaterGun ? "single_bead" : "single_infrared");
    }

    static void OnBattleBegin(int players)
    {
        if (BattleData.Find(BattleData.LocalJudgeData) is not { } room)
        {
            Debuger.Log("OnBattleBegin LocalJudgeData is null");
            return;
        }
        object? Setting(string key) => room.FindChild(key)?.Value;
        // The value is an object, so 0 and 1 match only as int. Anything else, a missing setting
        // included, becomes "fast".
        string speed = Setting("SpeedLevel") switch { 0 => "slow", 1 => "middle", _ => "fast" };
        // The room's settings tell the kind of battle: a gun type means arena, otherwise a marker
        // count means race. With neither, nothing is sent.
        if (Setting("WaterGunType") is { } gun)
        {
            AnalyticTool.Event(nameof(qx_app_battle_start), Many(("type", "arena"), ("player_num", players), ("speed", speed),
                ("gun_type", gun is 0 ? "bead" : "infrared"), ("time", Setting("Time")), ("hp", Setting("Armor"))));
        }
        else if (Setting("CheckPointNum") is { } markers)
        {
            AnalyticTool.Event(nameof(qx_app_battle_start), Many(("type", "race"), ("player_num", players), ("speed", speed),
                ("marker_num", markers), ("lap_num", Setting("LAPNum"))));
        }
    }

    static void Used(string? function) => Count(qx_app_main_function_usage, function);

    /// <summary>Sends an event of which only the type is told; nothing goes out without one.</summary>
    static void Count(BaseEventID id, string? type)
    {
        if (type is not null) AnalyticTool.Event(id.ToString(), One("type", type));
    }

    static void Duration(Enum id, bool begins, Attributes attributes)
    {
        // The attributes go along with the begin and the end alike, whereas
        // OnAnalyticEventBeginOrEnd passes them at the end only.
        if (begins) AnalyticTool.EventBegin(id.ToString(), attributes);
        else AnalyticTool.EventEnd(id.ToString(), attributes);
    }

    static Dictionary<string, string> One(string name, string value) => new() { [name] = value };

    /// <summary>
    /// Numbers are written in the invariant culture, so figures don't vary with the user's
    /// language. A null value, such as a missing "Time", becomes an empty string. Names must differ
    /// within a call, or ToDictionary throws.
    /// </summary>
    static Dictionary<string, string> Many(params (string Name, object? Value)[] attributes) =>
        attributes.ToDictionary(static one => one.Name, static one => Convert.ToString(one.Value, CultureInfo.InvariantCulture) ?? "");
}
