namespace Wheelhouse.Battle;

/// <summary>
/// What the battle's logic and its screens tell each other on one machine; the bus never crosses the network.
/// "UI2" events ask the logic for something.
/// </summary>
public enum BattleEventID
{
    /// <summary>[string name, string mode, int time, int hpMax, int maxPlayers, int teamCount, string guid, int version]</summary>
    EventID_UI2CreateRoom,

    /// <summary>
    /// [string ip, string name, string mode, int time, int hpMax, int maxPlayers, int players, bool playing, string guid, int version]
    /// </summary>
    EventID_UI2EnterRoom,

    /// <summary>Leaves the room or the match.</summary>
    EventID_UI2EnterLobby,
    EventID_UI2EnterBattle,

    /// <summary>[int team]</summary>
    EventID_UI2RoomChangeTeam,

    /// <summary>[bool ready]</summary>
    EventID_UI2RoomReady,
    EventID_UI2ReturnToRoom,

    /// <summary>Leaves the lobby.</summary>
    EventID_UI2BackToMenu,

    /// <summary>[bool fire, float lv, float lh, float rv, float rh, bool leftTouched, byte rightTouched]</summary>
    EventID_UI2Control,

    /// <summary>[bool start, Action&lt;bool&gt;? answer]</summary>
    EventID_UI2RobotCustomSkill,

    /// <summary>[int slot]: 0 launches skill A, 1 skill B</summary>
    EventID_UI2RobotInfraredRay,

    /// <summary>[int percent, bool smooth]: smooth when the second value is left out</summary>
    EventID_UI2RobotCameraDigitalZoom,

    /// <summary>[bool on]</summary>
    EventID_UI2RobotAutoAimed,

    /// <summary>[bool covered]: the last one holds, so false means that nothing covers the cockpit any more</summary>
    EventID_UI2Pause,

    /// <summary>The advanced settings were confirmed.</summary>
    EventID_UIConfigurationDone,

    /// <summary>Puts the multiplayer rules back to their defaults.</summary>
    EventID_UIConfigurationRestore,

    /// <summary>The result page has read <see cref="JudgeData"/>.</summary>
    EventID_UI2ClearJudgeData,

    /// <summary>This machine has its seat: on joining, and again after each match.</summary>
    EventID_EnterRoom,

    /// <summary>This machine is in no room. May come twice in a row.</summary>
    EventID_EnterLobby,

    /// <summary>[int players]: this machine has its battle player</summary>
    EventID_EnterBattle,

    /// <summary>The host is gone.</summary>
    EventID_Disconnect,

    /// <summary>The host has no seat for this machine.</summary>
    EventID_AddRoomFailed,

    /// <summary>On the host: the result is out.</summary>
    EventID_ReturnToRoom,

    /// <summary>[string]: an announcement was heard; <see cref="RoomInfo.Parse"/> reads it</summary>
    EventID_UpdateRoomInfo,

    /// <summary>
    /// [uint netId, string name, bool isHost, bool isReady, int team, int avatar, bool isOwn, int color]; Team seats have no colour
    /// </summary>
    EventID_UpdateLobbyPlayer,

    /// <summary>[uint netId]</summary>
    EventID_DestroyLobbyPlayer,

    /// <summary>[float seconds], on the host: the start is under way</summary>
    EventID_RoomAllReady,

    /// <summary>[float seconds]; a seat that then reports "not ready" calls the start off</summary>
    EventID_StartRoomCountdown,

    /// <summary>[bool ready]: the host's answer to this machine's request</summary>
    EventID_RoomReadySuccess,

    /// <summary>[bool ready]: the host's answer to anybody's request</summary>
    EventID_RPCRoomReadySuccess,

    /// <summary>[int player]: also for every player when the match is left</summary>
    EventID_DestroyBattlePlayer,

    /// <summary>[long secondsLeft]; in a race [long elapsedMilliseconds]</summary>
    EventID_BattleTimeChange,

    /// <summary>[int result]: Arena 1, Race -2, Team the winning team or -1 for a draw; 0 when this machine leaves</summary>
    EventID_BattleEnd,

    /// <summary>[int player, int team, float hp, float maxHp, string name, int avatar]; health is -1 until it is known</summary>
    EventID_SycnRobotInfo,

    /// <summary>[int attacker, int target, float damage, bool targetIsDown], on the host</summary>
    EventID_RobotDamageDone,

    /// <summary>[int attacker, float damage]</summary>
    EventID_RobotAttackSuccess,

    /// <summary>[int killer, int target]</summary>
    EventID_RobotKillSuccess,

    /// <summary>[int buff, bool added, int player, int team, int sender]: of every player's robot</summary>
    EventID_RobotBuff,

    /// <summary>[string]: the host's rule table</summary>
    EventID_RobotSyncConfiguration,

    /// <summary>[string]: the match's skill table</summary>
    EventID_RobotSyncBattleInfo,

    /// <summary>[int]: a <see cref="BattleJudge.state"/>; the Arena repeats Playing ten times a second</summary>
    EventID_JudgeStateChange,
    EventID_SycnRobotStateInfo,

    /// <summary>[bool expanded]: from the room page to its preview</summary>
    EventID_FPVPanelExpand,

    /// <summary>[bool expand]: asks the room page</summary>
    EventID_FPVPanelExpandUI,

    /// <summary>The start animation has ended. Until then hits cost nothing and the robot ignores its sticks.</summary>
    EventID_StartAnimEnd,

    /// <summary>Launches the random skill that is held.</summary>
    EventID_SendRandomSkill,

    /// <summary>[int skill]: it was launched</summary>
    EventID_SendRandomSkillUI,

    /// <summary>[float elapsed, float coolDown, int skill], every frame of the cool-down; the skill is -1 after the first</summary>
    EventID_RandomSKillCDUI,

    /// <summary>[ZylVisionRect marker, int skill]: it was picked up</summary>
    EventID_GetRandomSkillUI,

    /// <summary>[bool enable, Action&lt;bool&gt;? answer]: whether the robot looks for markers</summary>
    EventID_MarkerEnable,

    /// <summary>[BattlePublicScreenInfoType, int player, int other]: a notice for everybody; no other below SkillAHit</summary>
    EventID_UI2PublicScreenInfo,

    /// <summary>
    /// [BattlePublicScreenInfoType, string name, Color, string otherName, Color]; no other below SkillAHit, a text without colour for Left
    /// </summary>
    EventID_PublicScreenInfo,
}
