/*
 * Gathers what reaches the application from a robot: answers about keys, the device library's
 * other events, and datagrams from the network. For the first two, a page is opened, the library
 * tap records what passes, and Event turns the records into samples that Send plays back through
 * the tap. Datagrams go round the library, straight to the connection controller, and count as
 * accepted if it raises its change event. The seed picks the page, so different seeds meet
 * different listeners.
 */
using System.Net;
using System.Text;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>What the device library and robots on the network send.</summary>
sealed class RobotReaders : IReaderList
{
    /// <summary>The pages that listen to the robot.</summary>
    static readonly string[] pages =
    [
        "Cockpit", "SettingsDevice", "LabValues", "SettingsConnect", "Following", "SettingsControl", "ArenaBattle", "SettingsSystem",
        "ChallengeShooting", "CalibrationMeasure", "MotorsAssign", "Armour", "FirmwareInstalling", "SettingsDisplay", "CaptureRecording",
        "Messages", "SettingsSpeed", "ChallengeRace", "ToolChassisMotors", "ToolOverlays", "CalibrationGimbal", "RaceBattle", "TeamBattle",
    ];

    public IEnumerable<Reader> Readers =>
    [
        new("robot-replies", Replies, ["Cockpit", .. SettingPages.Tabs.Select(static tab => $"Settings{tab}")]),
        new("robot-events", Events, "FirmwareReady", "Cockpit", "SettingsDevice"),
        new("robot-broadcasts", Broadcasts),
    ];

    /// <summary>Each key's value as the robot answers it, on a page that the seed chooses.</summary>
    static IEnumerable<Sample> Replies(Installation app)
    {
        // The remainder wraps round the 23 pages, so seed 25 gives index 2, LabValues.
        Catalog.Pages[pages[app.Seed % pages.Length]].Reach(app.Use);
        ZylKeys[] keys = [.. Enum.GetValues<ZylKeys>().Where(static key => ZylKeyHelper.HasAccessType(key, KeyAccessType.AccessType_Read))];
        // The values themselves are ignored here. Asking makes the library answer, and the tap
        // records the answers during the run that follows.
        foreach (var key in keys) ZylCommandController.Instance.GetValueForKey(key, static _ => { });
        app.Use.Run(2);
        foreach (var key in keys)
        {
            // The tap files replies under StartListening, together with reports, so that type is
            // the one to look up. A key without any recorded data makes the lookup throw.
            var e = new ZylBridgeEvent(ZylBridgeEventType.StartListening, ZylKeyHelper.GetKeyValueByKey(key));
            var reply = JObject.Parse(Encoding.UTF8.GetString(app.Library.Recorded[e]).TrimEnd('\0'));
            var type = ZylKeyHelper.GetKeyProperty(key)!.DataType;
            bool isRecord = type?.BaseType == typeof(ZylParamValue);
            // The bytes are taken now, before the reply is altered below, so this sample keeps the
            // whole answer as it came.
            var sample = Event(app, e, $"{key}", Bytes(reply));
            if (app.Seed % 4 == 0) yield return sample;

            // Most copies change the value alone. Records with lists and those that tell of a moment get one that is filled in.
            var value = isRecord && app.Seed % 3 > 0 || reply["Value"] is not JObject ? Filled(type) : reply["Value"]!;
            // With no error set, the application goes on to read the changed value.
            reply["Error"] = 0;
            reply["Value"] = "VALUE";
            // The marker shows where the value belongs: {"Error":0,"Value":"VALUE"} splits into
            // {"Error":0,"Value": and a closing brace, and Wrap puts a copy between the two.
            byte[][] halves = [.. reply.ToString(Formatting.None).Split("\"VALUE\"").Select(Encoding.UTF8.GetBytes)];
            sample = sample with { Plain = Bytes(value), Wrap = plain => [.. halves[0], .. plain, .. halves[1]] };
            // Records are listed three times and plain values once, which gives records more
            // weight.
            for (int weight = isRecord ? 3 : 1; weight > 0; weight--) yield return sample;
        }
    }

    static byte[] Bytes(JToken json) => Encoding.UTF8.GetBytes(json.ToString(Formatting.None));

    /// <summary>A value's JSON with two entries in each list.</summary>
    static JToken Filled(Type? type)
    {
        // Without a type or a public constructor that takes nothing, no instance can be made, so
        // an empty object stands in.
        if (type is null || type.IsSubclassOf(typeof(ZylParamValue)) && type.GetConstructor([]) is null) return new JObject();
        if (type == typeof(string)) return "text";
        // Arrays give their element type, generic lists their first type argument. An int[]
        // becomes [0,0] and a List of strings ["text","text"].
        if (type.IsAssignableTo(typeof(System.Collections.IList)))
            return new JArray(Enumerable.Repeat(type.GetElementType() ?? type.GenericTypeArguments[0], 2).Select(Filled));
        // Creating a nullable number gives null, which becomes 0.
        var value = JToken.FromObject(Activator.CreateInstance(type) ?? 0);
        foreach (var field in type.GetFields())
        {
            // Only public fields that came out as a list or as null are filled, again by this
            // method. Others keep their defaults.
            if (value is JObject record && record[field.Name] is JArray or { Type: JTokenType.Null })
                record[field.Name] = Filled(field.FieldType);
        }
        return value;
    }

    /// <summary>All that is about no key: firmware, album, video, sound, and the machine's networks.</summary>
    static IEnumerable<Sample> Events(Installation app)
    {
        string[] busy = ["FirmwareFinished", "CaptureRecording", "FirmwareInstalling", "ConnectionHotspot", "Cockpit", "SettingsDevice"];
        Catalog.Pages[busy[app.Seed % busy.Length]].Reach(app.Use);
        // Leaves out what the tap files under keys, which Replies covers. The records have no
        // order of their own, so they are sorted by code.
        return app.Library.Recorded.Where(static entry => entry.Key.Type > ZylBridgeEventType.StartListening)
            .OrderBy(static entry => entry.Key.GetCode())
            .Select(entry => Event(app, entry.Key, $"{entry.Key.Type} {entry.Key.SubType}", entry.Value));
    }

    /// <summary>
    /// Feed sends a copy at once, while Plant has the tap put it in place of the library's own data
    /// whenever the event next comes.
    /// </summary>
    static Sample Event(Installation app, ZylBridgeEvent e, string name, byte[] data) =>
        new(name, data, bytes => Send(app, e, bytes)) { Plant = bytes => app.Library.Replaced[e] = bytes };

    /// <summary>
    /// The application must have set a callback for the event's type, since the tap looks it up by
    /// type.
    /// </summary>
    public static bool Send(Installation app, ZylBridgeEvent e, byte[] bytes) => app.Quietly(() =>
    {
        app.Library.Send(e, bytes);
        app.Use.Run();
    });

    static IEnumerable<Sample> Broadcasts(Installation app)
    {
        Catalog.Pages[app.Seed % 2 == 0 ? "ConnectionCode" : "SettingsConnect"].Reach(app.Use);
        var connection = ZylConnectionController.Instance;
        var sender = IPAddress.Parse("127.0.2.2");   // this machine may speak for any robot
        bool heard = false;
        connection.OnBroadcastMessageChanged += _ => heard = true;
        // Gives four datagrams: with and without pairing, each for this application's own ID and
        // for another, 7. They are decrypted here and encrypted again by Wrap, so changes fall on
        // the content.
        return
            from isPairing in (bool[])[false, true]
            from owner in (ulong[])[connection.AppID, 7]
            let datagram = ZylRobotBroadcastMessage.Write(isPairing, sender, [2, 0x4F, 0x21, 0, 0, 1], owner)
            select new Sample("datagram", ZylCommonAlgorithm.SimpleDecrypt(datagram), Feed)
            {
                Wrap = static plain => ZylCommonAlgorithm.SimpleEncrypt(plain),
            };

        bool Feed(byte[] datagram)
        {
            // The handler only ever sets the flag, so it is cleared before each datagram.
            heard = false;
            connection.OnRobotBroadcastMessage(errorCode: 0, datagram, sender);
            app.Use.Run();
            return heard;
        }
    }
}
