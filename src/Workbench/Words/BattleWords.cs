/*
 * Lets a script take a user through a battle: lobby, then creating or joining a room, then getting
 * ready. The words share one BattleUser and one queue of events, both made when the list is built,
 * so each word goes on from the state the last one left. First rejects a word used too early, and
 * Until steps frames till the awaited state is there.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Words for battle rooms. Two scripts meet in one with --live.</summary>
sealed class BattleWords : IWordList
{
    public IEnumerable<Word> Words(Script script)
    {
        var (use, user) = (script.Use, new BattleUser());
        Queue<string> events = [];
        // Events queue up from here on, so "await" also finds one sent before it was called. This
        // queue is separate from that of "bus", so neither word takes lines from the other.
        EventMachine.It.Sent += (name, values) => events.Enqueue(FrameWords.Format(name, values));
        return
        [
            new("simulator ON", "whether a simulated robot is driven in place of the linked one", (bool on) => GlobeValue.IsSimulator = on),
            new("battle lobby", "from the menu: goes to the battle's lobby", () =>
            {
                user.OpenLobby();
                use.Seconds(3);
            }),
            new("battle create [MODE]", "opens a room", (string mode = "Arena") =>
            {
                First("battle lobby", user.State is not null);
                user.Create(mode);
                Until(() => user.Seat is not null, "the room");
            }),
            new("battle join", "joins the next room that is heard", () =>
            {
                First("battle lobby", user.State is not null);
                // Forgets a room heard earlier, or the wait below would end at once with that one.
                user.Heard = null;
                Until(() => user.Heard is not null, "a room");
                user.Join(user.Heard!);
                Until(() => user.Seat is not null, "a seat");
            }),
            new("battle ready [SEATS]", "gets ready, once the room has so many seats", (int seats = 1) =>
            {
                First("battle create\" or \"battle join", user.State is not null && user.Seat is not null);
                Until(() => user.Manager.Seats.Count() >= seats, "the others");
                use.Seconds(0.5f);
                user.Ready();
            }),
            new("await EVENT", "waits for an event whose line in \"bus\" begins so, and prints it", (string start) =>
            {
                string? line = null;
                Until(() =>
                {
                    // Lines before the match are dropped, while later ones stay for the next
                    // "await".
                    while (events.TryDequeue(out line))
                        if (line.StartsWith(start, StringComparison.Ordinal)) return true;
                    return false;
                }, start);
                script.Output.WriteLine(line);
            }),
        ];

        static void First(string word, bool done)
        {
            if (!done) throw new HeadlessException($"\"{word}\" comes first");
        }

        void Until(Func<bool> happened, string what)
        {
            // 7200 frames, two minutes at 60 a second. The condition is tested before the first
            // frame and once more after the last.
            const int MostFrames = 120 * 60;
            for (int frame = 0; !happened(); frame++)
            {
                if (frame == MostFrames) throw new HeadlessException($"waited two minutes for {what}");
                use.Run();
            }
        }
    }
}
