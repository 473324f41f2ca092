/*
 * Drives the firmware upgrade tester through its states, from waiting for the download to waiting
 * for the upgrade and on to the finish, with the virtual robot as the device. Prepare brings it to
 * the middle state, UpButton starts the rounds, and Until lets simulated seconds pass up to the
 * wanted state. Results are read from the tool's counters and from the files it leaves in the
 * UpgradeTest folder.
 */
using System.Formats.Tar;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Tools;
using Wheelhouse.Virtual;
using static Wheelhouse.Tools.UpgradeState;

namespace App.Tests.Tools;

public sealed class StressTestTests : ToolTest
{
    const string Low = "00.06.0100", High = "00.06.0200";

    static SystemUpgradeTestTool Tester => SystemUpgradeTestTool.Instance;

    string TestLog => File.ReadAllText(Directory.GetFiles(PathOf("UpgradeTest"), "TestData*.txt").Single());

    /// <summary>
    /// The switches are set before the download starts, because the exchange decides which versions
    /// are needed.
    /// </summary>
    void Prepare(int repeats, params ReadOnlySpan<string> switches)
    {
        Open("UpgradeTestTool");
        Until(eWaitDownload);
        Fill("TimesSetNode", $"{repeats}");
        foreach (string row in switches) Choose($"{row}/Toggle");
        Choose("DownButton");
        Until(eWaitUpgrade);
    }

    /// <summary>
    /// Returns at once if the state is reached already; when the seconds run out, the assertion
    /// reports the state it is stuck in.
    /// </summary>
    void Until(UpgradeState state, int seconds = 200)
    {
        for (int i = 0; i < seconds && Tester.mUpgradeState != state; i++) Headless.Seconds(1);
        Assert.Equal(state, Tester.mUpgradeState);
    }

    [Fact]
    public void It_upgrades_back_and_forth_also_while_the_tools_are_closed()
    {
        Prepare(2, "TwoExchangeSwitch");
        Choose("UpButton");
        Headless.Seconds(30);
        Headless.Tap(Key.F12);
        Headless.Seconds(30);
        Open("UpgradeTestTool");
        Until(eUpgradFinish);
        Headless.Seconds(2);

        Assert.Equal($"升级完成\n第 2 次循环\n升级次数：4      升级成功次数：4       升级失败次数0       传输失败次数0\n小车固件版本:{Low}", Shown("InfoNode"));
        // Two rounds with exchange are four installations, up to High and back to Low each time,
        // so the robot ends on Low.
        Assert.Equal([High, Low, High, Low],
            TestLog.Split('\n').Where(line => line.Contains("升级固件版本:")).Select(line => line[^Low.Length..]));
        using var tar = new TarReader(File.OpenRead(Directory.GetFiles(PathOf("UpgradeTest"), "DeviceLog*.tar").Single()));
        Assert.NotNull(tar.GetNextEntry());
        Assert.Single(Scene.All<ViewInfoShow>());
        Choose("LogButton");   // nothing lies over the tools
    }

    [Fact]
    public void A_failed_installation_ends_the_test_if_it_is_told_to()
    {
        Prepare(3, "FaildExitSwitch");
        Robot.Get<MishapsModule>().Order(Mishap.Install);
        Choose("UpButton");
        Until(eUpgradFinish);

        Assert.Contains("测试失败中止\n", TestLog);
        // One upgrade out of three planned: the switch stops the rounds at the first failed
        // installation.
        Assert.Equal(["升级总次数:1"], TestLog.Split('\n').Where(line => line.StartsWith("升级总次数")));
    }

    [Fact]
    public void A_failed_transfer_is_counted_after_five_minutes_and_the_test_goes_on()
    {
        Prepare(2, "FaildExitSwitch");
        Robot.Get<MishapsModule>().Order(Mishap.Transfer);
        Choose("UpButton");
        Headless.Seconds(300);
        // After 300 seconds the failure is not counted yet. The switch is on here too, but a
        // failed transfer doesn't end the test, so the second round still runs and succeeds.
        Assert.Equal(0, Tester.mUpgradeNum);
        Until(eUpgradFinish, 60);

        Assert.Equal((1, 0, 1), (Tester.mTransporFaildNum, Tester.mFaildNum, Tester.mSuccessNum));
    }

    [Fact]
    public void A_damaged_module_is_never_sent_and_is_fetched_again()
    {
        Prepare(2);
        string module = Directory.GetFiles(PathOf($"TestFirewareUpgrade/{Low}"), "*.bin")[0];
        byte[] bytes = File.ReadAllBytes(module);
        // Flips one bit and keeps the length, so only a check of the content can notice. The first
        // round fails without a transfer, the second works with a fresh copy.
        bytes[0] ^= 1;
        File.WriteAllBytes(module, bytes);
        Choose("UpButton");
        Until(eUpgradFinish);

        Assert.Equal((1, 1), (Tester.mFaildNum, Tester.mSuccessNum));
        Assert.Single(TestLog.Split('\n'), line => line.StartsWith("传输固件耗时"));
    }

    [Fact]
    public void A_version_without_a_readable_description_does_not_lock_the_page()
    {
        Open("UpgradeTestTool");
        Until(eWaitDownload);
        File.WriteAllText(PathOf($"TestFirewareUpgrade/{High}/{High}.cfg.sig"), "x");
        Choose("TwoExchangeSwitch/Toggle", "DownButton");
        Headless.Seconds(5);
        Assert.Equal(eWaitDownload, Tester.mUpgradeState);

        // Without exchange the other version doesn't matter, and is not named either
        Choose("TwoExchangeSwitch/Toggle", "DownButton");
        Until(eWaitUpgrade);
        Choose("UpButton");
        Assert.Contains($"选择升级的版本:{Low} -- {Low}", TestLog);
    }

    [Fact]
    public void Deleted_caches_are_fetched_again()
    {
        // The description comes back after the deletion, so it alone would prove nothing; the
        // stray file, which nothing fetches, shows that the folder was really emptied.
        string description = PathOf("FirmwareUpgradeEncrypted/applocalcfg.cfg"), stray = PathOf("FirmwareUpgradeEncrypted/stray");
        Headless.Seconds(5);
        File.WriteAllText(stray, "");
        Open("APP");
        Choose("DeleteCache");
        Headless.Seconds(10);

        Assert.Equal((false, true), (File.Exists(stray), File.Exists(description)));
        Assert.NotEmpty(Directory.GetFiles(PathOf($"FirmwareUpgradeEncrypted/{High}"), "*.bin"));
    }
}
