using System.Globalization;
using Wheelhouse.Bridge;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>One line of the message drawer: a code that the robot reported, or a module that went missing.</summary>
/// <param name="code">Null for a missing module.</param>
public sealed class MessageLogEntity(ZylRobotDeviceType module, int? code)
{
    public ZylRobotDeviceType Module => module;
    public int? Code => code;
    public string MessageId => $"0x{code ?? (int)module << 16:X8}";

    /// <summary>When the message came, as Unix time in seconds.</summary>
    public int timeStamp { get; } = (int)Application.Current.Scene.Platform.Clock.GetUtcNow().ToUnixTimeSeconds();

    public string TimeStirng => ZylHelper.DateTimeFromUTCTime((ulong)timeStamp).ToString("HH:mm", CultureInfo.InvariantCulture);

    /// <summary>Whether the robot still reports the message.</summary>
    public bool Holds { get; internal set; } = true;
}
