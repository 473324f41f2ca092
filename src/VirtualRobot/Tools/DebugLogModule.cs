/*
 * Keeps the newest log lines in a bounded queue and pushes each one on the debug log key as it is
 * written. Refused commands arrive through an event, other entries through Write. When the
 * application asks for the firmware log while linked, the queued lines are packed into a tar file
 * as background work, and the upgrade module reports the outcome.
 */
using System.Formats.Tar;
using System.Text;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The robot's debug log. It tells of commands that are refused, or kept without any other effect; never of a password.</summary>
public sealed class DebugLogModule : RobotModule
{
    const int MostLines = 500;

    readonly Queue<string> lines = [];

    /// <summary>Whether the lines also go to the application's log.</summary>
    internal bool Copies { get; set; }

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylVyrmekSystemDebugLog);
        Core.Commands.Refused += key => Write($"Refused {key}");
        OnEvent(ZylBridgeEventType.FirmwareUpgrade, (e, payload) =>
        {
            if (IsLinked && e.SubType == (uint)ZylFirmwareUpgradeSubTypes.ZylFirmwareUpgradeGetFirmwareLog) Export(payload.Text ?? "");
        });
    }

    internal void Write(string text)
    {
        string line = FormattableString.Invariant($"[{Scene.Time:F2}] {text}");
        lines.Enqueue(line);
        // One line enters per call, so removing one is enough: the 501st pushes out the oldest.
        if (lines.Count > MostLines) lines.Dequeue();
        Keys.Push(ZylVyrmekSystemDebugLog, new ZylStringParamValue(line));
        if (Copies) Debuger.Log($"Robot: {line}");
    }

    void Export(string path)
    {
        // The text is complete before the work is handed over, so WriteTar never touches the
        // queue.
        byte[] text = Encoding.UTF8.GetBytes($"Firmware {Get<FirmwareModule>().Version}\n{string.Join('\n', lines)}\n");
        AppScene.Work(() => WriteTar(path, text), work =>
            Get<UpgradeModule>().Report(ZylFirmwareUpgradeSubTypes.ZylFirmwareUpgradeGetFirmwareLogResult, work.Error is null ? 0 : 1));
    }

    static bool WriteTar(string path, byte[] text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Disposing the writer also ends the archive and closes the file beneath it.
        using var tar = new TarWriter(File.Create(path), TarEntryFormat.Gnu);
        tar.WriteEntry(new GnuTarEntry(TarEntryType.RegularFile, "robot.log") { DataStream = new MemoryStream(text) });
        return true;
    }
}
