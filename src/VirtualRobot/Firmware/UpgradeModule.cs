/*
 * Plays the robot's side of a firmware upgrade as tasks that report their progress through events.
 * OnRequest starts Transfer, which checks the package and hands its version to Install; that one
 * restarts the robot and sets the version. A failed installation leaves a mark in Memory, for
 * which OnLink raises a fault at each new link, and OnAnswer may then install the present version
 * again. The gamepad has a shorter way of its own, UpgradeGamepad, which can run beside the
 * others.
 */
using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylFirmwareUpgradeSubTypes;

namespace Wheelhouse.Virtual;

/// <summary>Takes new firmware for the robot or its gamepad, one at a time: checks it, installs it and restarts.</summary>
public sealed class UpgradeModule : RobotModule
{
    /// <summary>Among the robot's faults, its wish to install its own firmware again.</summary>
    const int RequestCode = 0x1008004;

    /// <summary>
    /// The name in Memory under which a failed installation is noted; a later one that succeeds
    /// sets it to false.
    /// </summary>
    const string PartsDiffer = nameof(PartsDiffer);

    /// <summary>
    /// Two scales that must not be mixed: 1 means refused at the end of a transfer or a gamepad's
    /// upgrade, but success at the end of an installation.
    /// </summary>
    const int Accepted = 0, Refused = 1, Installed = 1, NotInstalled = 2, ProgressSteps = 20;
    const float TransferSeconds = 3, InstallSeconds = 5, GamepadSeconds = 2;

    FrameTask? transfer, installation, gamepad;

    /// <summary>
    /// Transfer starts Install before it ends itself, so there is no gap in which a second request
    /// could slip in.
    /// </summary>
    bool IsBusy => transfer is { Done: false } || installation is { Done: false };

    internal override void OnCreate()
    {
        Keys.Set(ZylKeys.ZylVyrmekGamePadFirmwareVersion, "01.00.0012");
        Keys.Remember(ZylKeys.ZylVyrmekGamePadFirmwareVersion);
        OnEvent(ZylBridgeEventType.FirmwareUpgrade, OnRequest);
    }

    /// <summary>
    /// An installation needs no link, a transfer does. After one that stopped half-way each new link brings the robot's request.
    /// </summary>
    internal override void OnLink(bool up)
    {
        // A stopped transfer sends no end status. An installation goes on and waits for the link
        // before it tells its end.
        if (!up) transfer?.Stop();
        else if (Memory.Get(PartsDiffer, false) && !IsBusy) Get<FaultsModule>().Report(RequestCode, float.PositiveInfinity);
    }

    void OnRequest(ZylBridgeEvent e, Payload payload)
    {
        if (!IsLinked) return;
        switch ((ZylFirmwareUpgradeSubTypes)e.SubType)
        {
            // Has to stand before the plain case, which would otherwise start a second transfer.
            case ZylFirmwareUpgradeRequestUpgrade when IsBusy: Report(ZylFirmwareUpgradeTranserFirmwareEndStatus, Refused); break;
            case ZylFirmwareUpgradeRequestUpgrade: transfer = Scene.Tasks.Run(Transfer(payload.Text ?? "")); break;
            case ZylFirmwareUpgradeDeviceRequestUpgradeAck: OnAnswer(agreed: payload.Number == 1); break;
            case ZylFirmwareUpgradeRequestJoyStickUpgrade when gamepad is not { Done: false }:
                gamepad = Scene.Tasks.Run(UpgradeGamepad(payload.Text ?? ""));
                break;
        }
    }

    void OnAnswer(bool agreed)
    {
        // An answer counts only while the request is among the faults; a stray one would start an
        // installation that nobody asked for.
        if (!Keys.Get<ZylListParamValue>(ZylKeys.ZylVyrmekSystemExceptions).list.Contains(RequestCode)) return;
        // Goes with either answer. After a no the mark in Memory stays, so the next link brings
        // the request back.
        Get<FaultsModule>().Clear(RequestCode);
        if (agreed && !IsBusy) installation = Scene.Tasks.Run(Install(Get<FirmwareModule>().Version));
    }

    IEnumerator<Wait> Transfer(string package)
    {
        // Runs beside the progress reports; if it takes longer than they do, the task waits for it
        // after 100 percent.
        var check = AppScene.Work(() => FirmwareFiles.PackageVersion(package));
        foreach (var wait in Progress(ZylFirmwareUpgradeTransferFirmwareStatus, TransferSeconds)) yield return wait;
        yield return Wait.For(check);
        string? version = VersionOf(check, Mishap.Transfer);
        Report(ZylFirmwareUpgradeTranserFirmwareEndStatus, version is null ? Refused : Accepted);
        if (version is not null) installation = Scene.Tasks.Run(Install(version));
    }

    IEnumerator<Wait> Install(string version)
    {
        foreach (var wait in Progress(ZylFirmwareUpgradeUpgradeSatus, InstallSeconds)) yield return wait;
        bool fails = Get<MishapsModule>().Take(Mishap.Install);
        if (!fails)
        {
            // Told before the restart, since Report sends nothing without a link.
            Report(ZylFirmwareUpgradeReboot, 0);
            var power = Get<PowerModule>();
            power.Restart();
            // The new version is set only once the power is off, so the robot comes back with it.
            yield return Wait.Until(() => !power.IsOn);
            Get<FirmwareModule>().Version = version;
            if (Get<MishapsModule>().Take(Mishap.Away)) Get<LinkModule>().Cut = true;
        }
        // Report would drop the end status while the robot is away, so this waits for as long as
        // the link is missing.
        yield return Wait.Until(() => IsLinked);
        Report(ZylFirmwareUpgradeEndStatus, fails ? NotInstalled : Installed);
        Memory.Set(PartsDiffer, fails);
        if (!fails) Get<FaultsModule>().Clear(RequestCode);
    }

    IEnumerator<Wait> UpgradeGamepad(string file)
    {
        var check = AppScene.Work(() => FirmwareFiles.GamepadVersion(file));
        yield return Wait.Seconds(GamepadSeconds);
        yield return Wait.For(check);
        var pad = Get<GamepadModule>();
        // Without a gamepad or a link the ordered mishap isn't taken.
        string? version = pad.IsAttached && IsLinked ? VersionOf(check, Mishap.Gamepad) : null;
        Report(ZylFirmwareUpgradeJoyStickUpgradeEndStatus, version is null ? Refused : Accepted);
        if (version is null) yield break;
        pad.IsRestarting = true;
        yield return Wait.Seconds(GamepadSeconds);
        Keys.Set(ZylKeys.ZylVyrmekGamePadFirmwareVersion, version);
        pad.IsRestarting = false;
    }

    /// <summary>The version in a file; null for a bad one, and when a failure was ordered.</summary>
    string? VersionOf(Work<string?> check, Mishap mishap) =>
        Get<MishapsModule>().Take(mishap) || check.Error is not null ? null : check.Result;

    IEnumerable<Wait> Progress(ZylFirmwareUpgradeSubTypes kind, float seconds)
    {
        // Twenty steps of 5 percent, from 5 to 100; a transfer of 3 seconds reports every 0.15
        // seconds.
        for (int step = 1; step <= ProgressSteps; step++)
        {
            yield return Wait.Seconds(seconds / ProgressSteps);
            Report(kind, 100 * step / ProgressSteps);
        }
    }

    internal void Report(ZylFirmwareUpgradeSubTypes kind, int value)
    {
        if (!IsLinked) return;
        Span<byte> bytes = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, value);
        Events.Send(new(ZylBridgeEventType.FirmwareUpgrade, (uint)kind), bytes);
    }
}
