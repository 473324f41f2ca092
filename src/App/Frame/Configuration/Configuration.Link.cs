using Wheelhouse.Frame;

namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>Where a robot is reached that has a Wi-Fi network of its own.</summary>
    public string RobotAddress => Value("192.168.2.1");

    /// <summary>The robot's port for its link.</summary>
    public int LinkPort => Value(10607);

    /// <summary>The port on which robots are heard that look for this machine.</summary>
    public int BroadcastPort => Value(45678);

    /// <summary>The robot's port for the answer to a robot that looks for this machine.</summary>
    public int AnswerPort => Value(56789);

    /// <summary>The broadcast address of the local network.</summary>
    public string Everyone => Value("255.255.255.255");

    /// <summary>The port for announcements among applications.</summary>
    public int AnnouncementPort => Value(22043);

    /// <summary>The port of devices that wait for a Wi-Fi password, the one it comes from, and the group it may be told to.</summary>
    public int PasswordPort => Value(20607);
    public int PasswordSourcePort => Value(30607);
    public string PasswordGroup => Value("224.2.2.2");

    /// <summary>Hides robots' broadcasts, pairing codes and preferences from a glance. Robots have the same.</summary>
    public ZylAlgorithmImpl Scrambler => Value(new ZylAlgorithmImpl(Start: 0x5A, Addend: 0xB7, Mask: 0xC5));
}
