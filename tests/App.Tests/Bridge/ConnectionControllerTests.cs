/*
 * Checks how the connection controller chooses the address of the link from robots' broadcasts,
 * the Wi-Fi name and the pairing code, and how it keeps the networks' passwords. A test first
 * calls Connect, which adds the controllers; Join and Link then play the device library, while
 * Broadcast builds a robot's datagram and Say sends it and waits until it is handled. Events
 * gather in `heard` and library calls in `Library.Sent()`. Say clears the first and reading
 * empties the second, so the order of the steps within a test matters.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Engine.Tests;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace App.Tests.Bridge;

/// <summary>Robots speak over real sockets here, so these tests wait in real time.</summary>
public sealed class ConnectionControllerTests : BridgeTest
{
    /// <summary>
    /// The digits are all different, so that the byte order shows: little-endian it reads
    /// EFCDAB8967452301.
    /// </summary>
    const ulong AppID = 0x0123456789ABCDEF, OtherID = 7;
    const string Default = "192.168.2.1", Robot = "127.0.0.1";

    /// <summary>
    /// Its port becomes the AnswerPort, so the application's answer to a pairing comes back to this
    /// socket.
    /// </summary>
    readonly UdpClient robot = new(new IPEndPoint(IPAddress.Loopback, 0));

    /// <summary>Keeps other tests off the application's port. Being connected to the discard port, it takes no datagram away.</summary>
    readonly UdpClient reservation = new(0);
    readonly int port;
    readonly List<string> heard = [];

    public ConnectionControllerTests()
    {
        port = ((IPEndPoint)reservation.Client.LocalEndPoint!).Port;
        reservation.Connect(IPAddress.Loopback, 9);
        // The application has to bind the very port that is reserved here, which works only while
        // both sides share it.
        SharePort(true);
        int answerPort = ((IPEndPoint)robot.Client.LocalEndPoint!).Port;
        File.WriteAllText(PathOf("configuration.json"), $$"""{"BroadcastPort":{{port}},"AnswerPort":{{answerPort}}}""");
        ZylPlayerPrefs.SetString("QX_CONNECTION_APP_ID_KEY", $"{AppID}");
    }

    public override void Dispose()
    {
        base.Dispose();
        robot.Dispose();
        reservation.Dispose();
    }

    void SharePort(bool shared) => reservation.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, shared);

    /// <summary>
    /// With `ports` false no datagrams are heard, which is enough for tests of codes and passwords.
    /// </summary>
    ZylConnectionController Connect(bool ports = false)
    {
        Outside.Current.IsOnline = () => false;
        Outside.Current.OpensPorts = ports;
        Root.Add<ZylDeviceBridge>();
        Root.Add<ZylCommandController>();
        Root.Add<ZylControllerManager>();
        // Forgets the calls of the other controllers, but keeps those the connection controller
        // makes when it is added.
        Library.Sent();
        var connection = Root.Add<ZylConnectionController>();
        connection.OnPairCompleted += ip => heard.Add($"paired {ip}");
        connection.OnTargetIPChanged += ip => heard.Add($"to {ip}");
        Headless.Run();
        return connection;
    }

    void Join(string ssid, string bssid = "")
    {
        // The access point goes first, so that it is already known when the new name arrives.
        Library.Tell(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.WiFiBSSID), bssid);
        Library.Tell(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.WiFiSSID), ssid);
        Arrive();
    }

    void Link(bool connected)
    {
        uint key = ZylKeyHelper.GetKeyValueByKey(ZylKeys.ZylAirLinkConnection);
        Library.Tell(new(ZylBridgeEventType.StartListening, key), ResultTests.Reply(key, new ZylBoolParamValue(connected).Encode()));
        Arrive();
    }

    static byte[] Broadcast(ulong id, bool pairing, byte mac = 0x0A)
    {
        byte[] data = [0x5A, 0x5B, (byte)(pairing ? 3 : 2), 9, 9, 9, 127, 0, 0, 1, mac, 0x1B, 0, 0xFF, 0x3C, 4, .. new byte[8], 9];
        BinaryPrimitives.WriteUInt64LittleEndian(data.AsSpan(16), id);
        return Configuration.Current.Scrambler.SimpleEncrypt(data);
    }

    /// <summary>Sends a datagram and lets it be handled.</summary>
    string[] Say(byte[] datagram)
    {
        heard.Clear();
        Log.Clear();
        bool taken = false;
        // A datagram ends in one of two ways, a changed list of robots or a log line about the
        // broadcast, and Say waits for either. Only then does an empty result mean that nothing
        // happened, rather than that nothing has come yet.
        void Take(IReadOnlyDictionary<string, ZylRobotBroadcastMessage> robots) => taken = true;
        ZylConnectionController.Instance.OnBroadcastMessageChanged += Take;
        robot.Send(datagram, new IPEndPoint(IPAddress.Loopback, port));
        Until(() => taken || Log.Exists(line => line.Contains("Broadcast")));
        ZylConnectionController.Instance.OnBroadcastMessageChanged -= Take;
        // A copy, because the next call clears the list.
        return [.. heard];
    }

    /// <summary>
    /// Runs the application while it waits, since what the sockets receive is handled there. It
    /// fails when the patience runs out.
    /// </summary>
    void Until(Func<bool> done) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Headless.Run();
        return done();
    }, Patience.Milliseconds));

    [Fact]
    public void A_robot_that_read_the_pairing_code_is_linked_and_answered()
    {
        Connect(ports: true);
        Join("Home");
        Assert.Contains($"Connection 2 {Default}#0,Connection 3 10607#0,Connection 0 #0", string.Join(',', Library.Sent()));

        Assert.Equal([$"to {Robot}"], Say(Broadcast(AppID, pairing: true)));
        // A new target takes these four calls in this order, with the address and the port between
        // Connection 1 and Connection 0.
        Assert.Equal(["Connection 1 #0", $"Connection 2 {Robot}#0", "Connection 3 10607#0", "Connection 0 #0"], Library.Sent());
        Link(true);
        // The robot is remembered by the network's name followed by its MAC address, whose bytes
        // are written without leading zeros: 0x0A becomes A, 0x04 becomes 4.
        Assert.Equal("HomeA:1B:0:FF:3C:4", ZylPlayerPrefs.GetString("QX_CONNECTED_DEVICE_ID_KEY"));

        // The same broadcast as before, but now the link stands: the pairing is complete, the
        // robot gets its answer, and the target stays.
        Assert.Equal([$"paired {Robot}"], Say(Broadcast(AppID, pairing: true)));
        IPEndPoint? from = null;
        robot.Client.ReceiveTimeout = Patience.Milliseconds;
        // The answer is nothing but the application's id, in the byte order of the broadcast, and
        // it is sent from the port on which broadcasts are heard.
        Assert.Equal("EFCDAB8967452301", Convert.ToHexString(robot.Receive(ref from)));
        Assert.Equal(port, from!.Port);
        Assert.Empty(Library.Sent());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_link_follows_its_own_robot_only(bool hasWiFi)
    {
        var connection = Connect(ports: true);
        // Where the device reports no Wi-Fi, the name typed for the pairing code takes its place.
        if (hasWiFi) Join("Home");
        else connection.GetQRMessage("secret", "Home");
        // Pairing, but with the code of another application.
        Assert.Empty(Say(Broadcast(OtherID, pairing: true)));
        Assert.Empty(Say(Broadcast(AppID, pairing: false)));   // a stranger
        Say(Broadcast(AppID, pairing: true));
        Link(true);
        // The same datagram as the stranger's above. The robot is known now, and the link already
        // goes to it.
        Assert.Empty(Say(Broadcast(AppID, pairing: false)));

        // It went to another application, and comes back.
        Assert.Equal([$"to {Default}"], Say(Broadcast(OtherID, pairing: false)));
        Link(false);
        // The right id from another MAC address: the robot is recognised by both.
        Assert.Empty(Say(Broadcast(AppID, pairing: false, mac: 0x0B)));
        Assert.Equal([$"to {Robot}"], Say(Broadcast(AppID, pairing: false)));

        // It pairs with another one, and is forgotten.
        Assert.Equal([$"to {Default}"], Say(Broadcast(OtherID, pairing: true)));
        // Before, this datagram brought the robot back. After pairing elsewhere it is a stranger
        // again and would have to pair anew.
        Assert.Empty(Say(Broadcast(AppID, pairing: false)));
    }

    [Fact]
    public void Another_network_brings_the_link_back_to_the_robots_own()
    {
        var connection = Connect(ports: true);
        Join("Home");
        Say(Broadcast(AppID, pairing: true));
        Library.Sent();
        // An empty name means no network is known at the moment, and that alone doesn't give up
        // the robot.
        Join("");
        Assert.Equal(Robot, connection.TargetIP);
        Join("Office");
        Assert.Equal(Default, connection.TargetIP);
        Assert.Equal(["Connection 1 #0", $"Connection 2 {Default}#0", "Connection 3 10607#0", "Connection 0 #0"], Library.Sent());
    }

    [Fact]
    public void A_call_that_was_on_its_way_when_the_network_changed_does_not_lead_the_link_astray()
    {
        var connection = Connect(ports: true);
        Join("Home");
        Library.Tell(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.WiFiSSID), "Hotspot");
        // Settle without Headless.Run leaves the new name waiting for the main thread. The robot's
        // call arrives meanwhile, so both are handled in the same Arrive.
        Library.Settle();
        robot.Send(Broadcast(AppID, pairing: true), new IPEndPoint(IPAddress.Loopback, port));
        Arrive();
        Say([1]);   // comes after the call, and shows that the port is still heard
        Assert.Equal(("Hotspot", Default), (connection.TargetSSID, connection.TargetIP));
    }

    [Fact]
    public void Rubbish_on_the_port_leaves_a_line_each_and_harms_nothing()
    {
        Connect(ports: true);
        // A fixed seed gives the same bytes in each run.
        var random = new Random(1);
        robot.Send([], new IPEndPoint(IPAddress.Loopback, port));   // an empty one leaves none
        foreach (int length in new[] { 1, 2, 23, 24, 256, 1400 })
        {
            byte[] rubbish = new byte[length];
            random.NextBytes(rubbish);
            Say(rubbish);
            // Exactly one line for each datagram. The length is reported as 256 at most, also for
            // the 1400 bytes.
            Assert.Equal([$"Log: [VTL] Conn: Broadcast Message Invalid Length = {Math.Min(length, 256)} !!! "], Log);
        }
        Assert.Equal([$"to {Robot}"], Say(Broadcast(AppID, pairing: true)));
    }

    [Fact]
    public void Nobody_speaks_for_another_robot()
    {
        // A robot may state only the address it sends from. Loopback is let through whatever
        // address is stated.
        var message = ZylRobotBroadcastMessage.Read(Broadcast(AppID, pairing: true)) with { IP = "192.168.1.20" };
        Assert.True(message.MayComeFrom(IPAddress.Parse("192.168.1.20")));
        Assert.True(message.MayComeFrom(IPAddress.Loopback));
        Assert.False(message.MayComeFrom(IPAddress.Parse("192.168.1.21")));
    }

    [Fact]
    public void Two_programs_can_listen_and_a_taken_port_is_tried_again()
    {
        ExpectErrors("UDP Start With Exception");
        // The reservation holds the port alone, so the first attempt to open it fails with the
        // expected error. Once it is shared again, the attempt after about a second succeeds.
        SharePort(false);
        Connect(ports: true);
        SharePort(true);
        Headless.Seconds(1.1f);
        Assert.Equal([$"to {Robot}"], Say(Broadcast(AppID, pairing: true)));
        // Opens the port while the application's own server is still listening on it.
        var second = new ZylUDPServer(port);
        Assert.True(second.Start());
        second.Stop();
    }

    /// <summary>
    /// The first byte is the length of the name in UTF-8 bytes, 5 for the four letters of "Löwe".
    /// In the second, 8 goes with an access point and 2 with the password. The id follows, two
    /// fixed bytes, then name, password and access point, whose parts are filled up to two digits
    /// each.
    /// </summary>
    [Theory]
    [InlineData("Löwe", "12345678", "0:1A:2b:3:4:5", "050A", "4CC3B67765" + "3132333435363738" + "001A2B030405")]
    [InlineData("Home", null, "", "0400", "486F6D65")]
    public void The_pairing_code_tells_the_robot_where_to_go(string ssid, string? password, string bssid, string header, string rest)
    {
        var connection = Connect();
        Join(ssid, bssid);
        byte[] code = Configuration.Current.Scrambler.SimpleDecrypt(Convert.FromBase64String(connection.GetQRMessage(password, "")));
        Assert.Equal(header + "EFCDAB8967452301" + "5553" + rest, Convert.ToHexString(code));
    }

    /// <summary>A secret store that can't be read while it is locked.</summary>
    sealed class LockableStore(ISecretStore store) : ISecretStore
    {
        /// <summary>
        /// Only reading is locked; writing goes through, so a careless save would overwrite what
        /// could not be read.
        /// </summary>
        public bool IsLocked { get; set; } = true;
        public string? Read(string name) => IsLocked ? throw new IOException("locked") : store.Read(name);
        public void Write(string name, string secret) => store.Write(name, secret);
        public void Delete(string name) => store.Delete(name);
    }

    [Fact]
    public void A_secret_store_that_could_not_be_read_loses_no_password()
    {
        ExpectErrors("The secret store fails: locked");
        var kept = Outside.Current.Secrets;
        kept.Write("Wi-Fi passwords", """{"Home":"old"}""");
        var store = new LockableStore(kept);
        Outside.Current.Secrets = store;
        var connection = Connect();
        // The first password is set while the store is locked, the second after it has opened.
        // "Office" must wait in memory and then join "Home", which the store held all along.
        foreach (string network in (string[])["Office", "School"])
        {
            Join(network);
            connection.SetWiFiPassword("new");
            // Gives the application a few frames to save.
            Headless.Run(3);
            store.IsLocked = false;
        }
        Assert.Equal("""{"Home":"old","Office":"new","School":"new"}""", kept.Read("Wi-Fi passwords"));
        Assert.Equal("old", connection.GetWiFiPassword("Home"));
    }

    [Fact]
    public void A_typed_name_holds_for_its_code_alone_and_gets_no_access_point_of_another_network()
    {
        var connection = Connect();
        Join("Home", "0:1A:2b:3:4:5");
        string Code(string name) =>
            Convert.ToHexString(Configuration.Current.Scrambler.SimpleDecrypt(Convert.FromBase64String(connection.GetQRMessage("", name))));
        // "A" is not the network the device is in, so the code carries no access point and its
        // second byte is 00.
        Assert.Equal("0100EFCDAB89674523015553" + "41", Code("A"));
        // An empty name means the current network. That it is "Home" again shows that "A" was not
        // kept.
        Assert.Equal("0408EFCDAB89674523015553" + "486F6D65" + "001A2B030405", Code(""));
        Assert.Equal(Code(""), Code("Home"));
    }

    [Fact]
    public void Passwords_and_the_id_are_there_again_after_a_restart()
    {
        var connection = Connect();
        // Without a network and without a typed name there is nothing to encode, and the code is
        // empty.
        Assert.Equal("", connection.GetQRMessage("secret", ""));
        // There is no network to keep this password for, so it must not turn up under any name
        // later.
        connection.SetWiFiPassword("nowhere");
        Join("Home");
        connection.SetWiFiPassword("secret");
        Join("Office");
        connection.SetWiFiPassword(null);
        Headless.Run(3);
        // The password may stand neither in the log nor in the ordinary preferences.
        Assert.DoesNotContain("secret", string.Join('\n', Log) + File.ReadAllText(PathOf("preferences.json")));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(PathOf("Secrets/Wi-Fi passwords")));

        // Starts the application anew over the same files. The device library has to be set again
        // for it.
        Start();
        Outside.Current.Device = Library;
        var again = Connect();
        Headless.Run();
        // A password set to null is remembered as an empty one ("Office"), which differs from a
        // network that never had any ("Elsewhere").
        Assert.Equal(["secret", "", "(null)", "(null)"], new[] { "Home", "Office", "Elsewhere", null }.Select(again.GetWiFiPassword));
        Assert.Equal(AppID, again.AppID);
    }
}
