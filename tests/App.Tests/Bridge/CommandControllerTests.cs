/*
 * Checks how reads, writes, actions and listening by key become calls to the device library, and
 * how its answers find their way back. The tests call `keys` and compare `Library.Sent()`, which
 * hands over the recorded calls and empties the record. In the other direction `Library.Tell`
 * plays the library, and `Arrive` must run before a told result shows up in `heard`. Answers are
 * matched to their callback by the tag of the request, pushed values by their key.
 */
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Bridge;

public sealed class CommandControllerTests : BridgeTest
{
    /// <summary>
    /// The numbers under which the library knows ZylVyrmekSystemSoundEnabled,
    /// ZylVyrmekSystemConnection and ZylGimbalAttitude.
    /// </summary>
    const uint Sound = 0x05000012, Connection = 0x05000001, Attitude = 0x0400000E;

    readonly ZylCommandController keys;
    readonly List<string> heard = [];

    public CommandControllerTests()
    {
        Root.Add<ZylDeviceBridge>();
        keys = Root.Add<ZylCommandController>();
        // Empties the record, so that a test sees only the calls it causes itself.
        Library.Sent();
    }

    void Hear(ZylResult result) => heard.Add($"{result.Key}={result.Value} {result.ErrorCode}");

    /// <summary>
    /// A push carries no tag: it goes to whoever listens on the key, with the same event type that
    /// asks for listening.
    /// </summary>
    void Push(uint key, string value, long error = 0) =>
        Library.Tell(new(ZylBridgeEventType.StartListening, key), ResultTests.Reply(key, value, error));

    [Fact]
    public void Each_operation_goes_out_in_its_form()
    {
        // All four sticks at 1024 encode to 8800390087680 = 1024 * (1 + 2^11 + 2^22 + 2^33), so
        // each stick has 11 bits of its own. Equal inputs don't show which stick takes which bits.
        var sticks = new ZylRealControlParamValue
        {
            LeftVerticalInput = 1024,
            LeftHorizontalInput = 1024,
            RightVerticalInput = 1024,
            RightHorizontalInput = 1024,
        };
        keys.GetValueForKey(ZylGimbalAttitude, Hear);
        keys.SetValueForKey(ZylVyrmekSystemSoundEnabled, 5);
        keys.performAction(ZylCameraStartShootPhoto);
        // Sent directly, the value goes out with tag 0 and uses up no number, as nobody waits for
        // an answer. The same sticks through performAction get tag 5.
        keys.directSendValue(ZylMainControllerVirtualStick, sticks.EncodeNumber());
        // For a boolean key a number counts as true when it is 5 and as false when it is -3, so
        // the sign matters and not just being nonzero.
        keys.SetValueForKey(ZylVyrmekSystemSoundEnabled, -3);
        keys.SetValueForKey(ZylVyrmekSystemSoundEnabled, new ZylBoolParamValue(true));
        keys.performAction(ZylMainControllerVirtualStick, sticks);
        keys.performAction(ZylCameraSwitch, 2);
        keys.GetValueForKey(ZylVyrmekSystemConnection, Hear);
        // Reads have a count of their own (#1, #2), while writes and actions share another (#1 to
        // #6). A tag therefore names a request only together with the kind of event.
        Assert.Equal(
        [
            "GetValue 400000E #1",
            """SetValue 5000012 {"value":true}#1""",
            "PerformAction 1000003 #2",
            "PerformAction 2000004 8800390087680#0",
            """SetValue 5000012 {"value":false}#3""",
            """SetValue 5000012 {"value":true}#4""",
            "PerformAction 2000004 8800390087680#5",
            """PerformAction 100000E {"value":2}#6""",
            "GetValue 5000001 #2",
        ], Library.Sent());
    }

    [Fact]
    public void Misuse_of_a_key_sends_nothing()
    {
        // Compares the whole message, so even the full stop or colon after "Set Value Error" has
        // to stay as it is for each overload.
        void Fails(string message, Action act) => Assert.Equal(message, Assert.Throws<ZylException>(act).Message);
        var number = new ZylLongParamValue(1);
        Fails("Get value failed. Key ZylCommonTest can not read.", () => keys.GetAvailableValueForKey(ZylCommonTest));
        Fails("Get failed. Key ZylCommonTest can not read.", () => keys.GetValueForKey(ZylCommonTest, Hear));
        Fails("Listen key failed. Key ZylKeyNone can not read.", () => keys.StartListeningOnKey(ZylKeyNone, this, Hear));
        Fails("Set Value Error. Key ZylGimbalAttitude can not write.", () => keys.SetValueForKey(ZylGimbalAttitude, number));
        Fails("Set Value Error: Key ZylGimbalAttitude can not write.", () => keys.SetValueForKey(ZylGimbalAttitude, 1));
        Fails("Set Value Error: Parameter Type Error", () => keys.SetValueForKey(ZylVyrmekSystemSoundEnabled, number));
        Fails("Set Value Error: Parameter Type Error", () => keys.performAction(ZylMainControllerVirtualStick, 1));
        Fails("Perform Action Error: Parameter Type Error", () => keys.performAction(ZylCameraStartShootPhoto, number));
        Fails("Perform action failed. Key has no access type of AccessType_Action", () => keys.performAction(ZylCommonTest));
        // The checks come before sending: a refused call leaves no trace in the library.
        Assert.Empty(Library.Sent());
    }

    [Fact]
    public void An_answer_reaches_the_one_who_asked_once_and_on_the_main_thread()
    {
        // Answers from within the call. Tag 2 fails with -5, and that is the action alone: the
        // read has tag 1 in its own count, the write tag 1 and the action tag 2 in the shared one.
        Library.Answer = (e, _, tag) => Library.Tell(e, ResultTests.Reply(e.SubType, "{}", error: tag == 2 ? -5 : 0), tag);
        int main = Environment.CurrentManagedThreadId;
        Action<ZylResult> Say(string name) => result =>
        {
            Assert.Equal(main, Environment.CurrentManagedThreadId);
            heard.Add($"{name} {result.Key} {result.ErrorCode}");
        };
        keys.GetValueForKey(ZylVyrmekSystemConnection, Say("read"));
        keys.SetValueForKey(ZylVyrmekSystemSoundEnabled, 1, Say("write"));
        keys.performAction(ZylCameraStartShootPhoto, Say("act"));
        // The library has answered already, but callbacks wait for the main thread to come by.
        Assert.Empty(heard);
        Arrive();
        Assert.Equal(["read ZylVyrmekSystemConnection 0", "write ZylVyrmekSystemSoundEnabled 0", "act ZylCameraStartShootPhoto -5"], heard);

        // Tag 1 was used up by the first answer, so a second one with it finds no callback.
        Library.Tell(new(ZylBridgeEventType.GetValue, Connection), ResultTests.Reply(Connection, "{}"), 1);
        Arrive();
        Assert.Equal(3, heard.Count);
    }

    [Fact]
    public void A_reply_that_makes_no_sense_is_a_failure_for_the_one_who_asked()
    {
        // Three requests with the tags 1, 2 and 3, one for each reply below.
        keys.GetValueForKey(ZylVyrmekSystemConnection, Hear);
        keys.GetValueForKey(ZylVyrmekSystemConnection, Hear);
        keys.GetValueForKey(ZylVyrmekSystemConnection, Hear);
        Library.Tell(new(ZylBridgeEventType.GetValue, Connection), "{broken", 1);
        // The top byte of the tag tells the form of the reply, the lower bits the request: 1ul <<
        // 56 | 2 is form 1 for request 2.
        Library.Tell(new(ZylBridgeEventType.GetValue, Connection), [42, 0, 0, 0, 0, 0, 0, 0], 1ul << 56 | 2);
        Library.Tell(new(ZylBridgeEventType.GetValue, Connection), "form 2 is unknown", 2ul << 56 | 3);
        Arrive();
        // Three replies make two failures and two warnings, so one of the replies reaches no
        // callback. The failures come as ZylKeyNone with -1, not with the key that was asked for.
        Assert.Equal(["ZylKeyNone= -1", "ZylKeyNone= -1"], heard);
        Assert.Equal(2, Log.Count(line => line.StartsWith("Warning: Error")));
    }

    /// <summary>A page that listens.</summary>
    sealed class Page(string name, List<string> heard)
    {
        public Action<ZylResult>? Then { get; set; }

        public void Hear(ZylResult result)
        {
            heard.Add($"{name} {result.Value}");
            Then?.Invoke(result);
        }

        public void HearToo(ZylResult result) => heard.Add($"{name} too {result.Value}");
    }

    [Fact]
    public void Listeners_hear_each_value_until_they_stop()
    {
        Page one = new("one", heard), two = new("two", heard);
        // Of these five calls the second repeats both owner and method and doesn't count, which
        // leaves four listeners. The library is asked only once, for the first listener on the
        // key.
        keys.StartListeningOnKey(ZylVyrmekSystemConnection, one, one.Hear);
        keys.StartListeningOnKey(ZylVyrmekSystemConnection, one, one.Hear);
        keys.StartListeningOnKey(ZylVyrmekSystemConnection, one, one.HearToo);
        keys.StartListeningOnKey(ZylVyrmekSystemConnection, two, two.Hear);
        keys.StartListeningOnKey(ZylVyrmekSystemConnection, this, two.Hear);
        Assert.Equal(["StartListening 5000001 #0"], Library.Sent());
        Assert.EndsWith("ListenerNum: 4", Log[^1]);

        Push(Connection, """{"value":true}""");
        // An empty push is dropped without a word to the listeners.
        Library.Tell(new(ZylBridgeEventType.StartListening, Connection), "");
        Arrive();
        // two.Hear is registered under two owners, yet it hears the value once.
        Assert.Equal(["one True", "one too True", "two True"], heard);

        // One object of a class ends: the other one goes on. What two objects share ends with the second.
        heard.Clear();
        keys.StopListening(one);
        // This ends the registration owned by `two`. The same method stays registered for `this`,
        // so it still hears the next value.
        keys.StopListening(ZylVyrmekSystemConnection, two);
        Push(Connection, """{"value":false}""");
        Arrive();
        Assert.Equal(["two False"], heard);
        Assert.Empty(Library.Sent());
        // The last listener goes, and only now is the library told to stop.
        keys.StopListening(this);
        Assert.Equal(["StopListening 5000001 #0"], Library.Sent());
        Assert.EndsWith("StopListen:CommandControllerTests", Log[^1]);
    }

    [Fact]
    public void A_value_can_end_or_break_listeners_without_harm_to_others()
    {
        Page closing = new("closing", heard), closed = new("closed", heard), last = new("last", heard);
        foreach (var page in new[] { closing, closed, last }) keys.StartListeningOnKey(ZylVyrmekSystemConnection, page, page.Hear);
        // Runs in the middle of handing out a value: `closed` was registered when that began and
        // still must not be called, and the exception must not keep the value from `last`.
        closing.Then = _ =>
        {
            keys.StopListening(closed);
            throw new InvalidOperationException("closing");
        };
        Push(Connection, """{"value":true}""");
        Arrive();
        Assert.Equal(["closing True", "last True"], heard);
        // The exception is not lost but ends up among the errors.
        Assert.Equal("closing", Assert.Single(Errors).Message);
        Errors.Clear();
    }

    [Fact]
    public void What_the_library_remembers_is_there_at_once()
    {
        // The library's memory is looked up by the code of a GetAvailableValue event, not by the
        // bare key.
        ulong Code(uint key) => new ZylBridgeEvent(ZylBridgeEventType.GetAvailableValue, key).GetCode();
        Library.Known[Code(Connection)] = System.Text.Encoding.UTF8.GetBytes(ResultTests.Reply(Connection, """{"value":true}"""));
        Library.Known[Code(Sound)] = System.Text.Encoding.UTF8.GetBytes(ResultTests.Reply(Sound, "{}", error: 3));
        foreach (var key in new[] { ZylVyrmekSystemConnection, ZylVyrmekSystemSoundEnabled, ZylGimbalAttitude })
            keys.StartListeningOnKey(key, this, Hear, fetch: true);
        // Heard without Arrive, as `fetch` delivers during the call itself. A remembered error
        // (Sound) and a key without a remembered value (Attitude) deliver nothing.
        Assert.Equal(["ZylVyrmekSystemConnection=True 0"], heard);
    }

    [Fact]
    public void Bad_pushes_leave_a_line_in_the_log_and_everything_goes_on()
    {
        keys.StartListeningOnKey(ZylGimbalAttitude, this, Hear);
        Log.Clear();
        // Cut off in the middle of the JSON. Unlike a broken answer to a read, the failure keeps
        // the key that is listened on.
        Push(Attitude, """{"pitch":""");
        Push(0x13000001, "{}");
        Push(Attitude, """{"pitch":1}""", error: 4);
        Push(Connection, """{"value":true}""");
        Push(Attitude, """{"pitch":2}""");
        Arrive();
        // Five pushes make three results, for the unknown key and the one without a listener reach
        // nobody. The value prints as nothing even for the good push, so the error code tells them
        // apart.
        Assert.Equal(["ZylGimbalAttitude= -1", "ZylGimbalAttitude= 4", "ZylGimbalAttitude= 0"], heard);
        Assert.Equal(3, Log.Count(line => line.StartsWith("Warning: Error")));
        Assert.Contains("Log: QX: callbackListening ZylVyrmekSystemConnection Not Found!", Log);
    }
}
