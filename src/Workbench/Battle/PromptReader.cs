using Wheelhouse.Battle;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.SystemBattle;

namespace Wheelhouse.Workbench;

/// <summary>Reads what a player's screen says in a battle, and tells what outlives its cause.</summary>
static class PromptReader
{
    /// <summary>Tell what has happened, and stay until they are read.</summary>
    static readonly string[] news =
        ["battle_lose_connect_server", "battle_join_room_failed", "battle_join_room_failed_net", "battle_checkconnect"];

    /// <summary>Tell how things are, and go when that changes.</summary>
    static readonly Dictionary<string, Func<BattleUser, bool>> states = new()
    {
        ["battle_play_quit_desc"] = static user => user.State == State.Battle,
        ["battle_loseconnect"] = static user => user.State == State.Battle && !IsLinked,
        ["battle_room_connectrobot"] = static user => user.State == State.Room && !IsLinked,
        ["battle_room_conquest_needmorered"] = static user => user.State == State.Room,
        ["battle_room_conquest_needmoreblue"] = static user => user.State == State.Room,
    };

    static bool IsLinked => ControllerFactory.Current.IsConnect;

    /// <summary>Closes the news, as whoever has read them does.</summary>
    /// <returns>What should not be there.</returns>
    public static IEnumerable<string> Read(BattleUser user) => user.In<string[]>(() =>
    {
        List<string> wrong = [];
        if (Toast.GetCurrentResidentMessage is { } lasting) wrong.Add($"reads \"{Languages.GetTextByKey(lasting)}\"");
        ViewInfoShow[] prompts =
            [.. InfoShow.Layer?.Children.Select(static node => node.Get<ViewInfoShow>()!).Where(static prompt => prompt.Stands) ?? []];
        foreach (var prompt in prompts)
        {
            if (prompts.Count(other => other.Message == prompt.Message) > 1) wrong.Add($"reads \"{prompt.Message}\" more than once");
            if (news.Any(key => Languages.GetTextByKey(key) == prompt.Message)) prompt.Withdraw();
            else if (!states.Any(state => Languages.GetTextByKey(state.Key) == prompt.Message && state.Value(user)))
                wrong.Add($"still reads \"{prompt.Message}\"");
        }
        return [.. wrong];
    });

    /// <summary>Whether a page lets the user wait.</summary>
    public static bool Waits(BattleUser user) =>
        user.In(static () => UIViewRoot.ViewIsExist(ModuleType.MT_Waitting) || UIViewRoot.ViewIsExist(ModuleType.MT_Loading));
}
