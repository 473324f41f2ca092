/*
 * Gives the tests of an installation their common ground: the paths of the controls, the state of
 * the upgrade system and shortcuts to the virtual robot. The helpers that act let simulated time
 * pass afterwards, so a test can check the page or the prompts at once. Mishaps are ordered before
 * the step that they are to spoil.
 */
using App.Tests.Connection;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Virtual;

namespace App.Tests.Maintenance;

/// <summary>The menu with the newest firmware downloaded, and a robot that runs the one before.</summary>
public abstract class FirmwareTest : LinkedTest
{
    protected const string Old = "00.06.0100", New = "00.06.0200";
    protected const string Badge = "FirmwareUpgradeStateInfo/ImageBg", Install = "PageWaitInstall/Root/ButtonOK";
    protected const string Back = "TopBar/BackButton";

    protected static SystemFirmwareUpgrade Firmware => SystemManager.FindSystem<SystemFirmwareUpgrade>()!;
    protected static bool IsPageOpen => IsViewOpen(ModuleType.MT_FirmwareUpgrade);

    protected string RobotVersion => Robot.Get<Wheelhouse.Virtual.FirmwareModule>().Version;
    protected string CachedModule => PathOf($"FirmwareUpgradeEncrypted/{New}/module_0300_{New}.bin");

    /// <summary>The numbers of the states that were entered since the start.</summary>
    protected string States => string.Concat(Log.Where(line => line.Contains("SystemFirmwareUpgrade: ") && line.Contains(" -> "))
        .Select(line => (int)Enum.Parse<FirmwareUpgradeState>(line.Split(' ')[^1])));

    /// <summary>
    /// Compares the texts of all open prompts, in order. Without arguments it asserts that no
    /// prompt is up.
    /// </summary>
    protected void AssertPrompts(params string[] keys) => Assert.Equal(keys.Select(TextOf),
        Scene.All<ViewInfoShow>().Select(prompt => prompt.Node.Get<Text>("Card/Short/ContentText").Value));

    protected bool CanClick(string path) => Headless.Find(path).Get<Button>()!.Usable;

    protected void Click(string path, float seconds = 0.5f)
    {
        Headless.Click(path);
        Headless.Seconds(seconds);
    }

    protected void OpenPage() => Click(Badge, 2);

    protected void Fail(Mishap mishap) => Robot.Get<MishapsModule>().Order(mishap);

    /// <summary>
    /// Sets the robot's version directly, without a transfer, and leaves the application a second
    /// to notice it.
    /// </summary>
    protected void Flash(string version)
    {
        Robot.Get<Wheelhouse.Virtual.FirmwareModule>().Flash(version);
        Headless.Seconds(1);
    }
}
