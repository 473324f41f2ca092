using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>The text file of one stress test. Every entry is in it at once; where it can't be made, the test runs without.</summary>
sealed class UpgradeTestLog : IDisposable
{
    readonly StreamWriter? mTestDatasw;

    public UpgradeTestLog()
    {
        try
        {
            Directory.CreateDirectory(Folder);
            mTestDatasw = new($"{Folder}/TestData{TestStamp}.txt") { AutoFlush = true, NewLine = "\n" };
        }
        catch (IOException error) { Debuger.LogWarning(error.Message); }
    }

    public static string Folder => Common.GetPersistentDataPath + "/UpgradeTest";

    /// <summary>In UTC+8, wherever the machine stands.</summary>
    public static string TestStamp
    {
        get
        {
            var now = Application.Current.Scene.Now.ToOffset(TimeSpan.FromHours(8));
            return $"{now.Year}-{now.Month}-{now.Day}-{now.Hour}_{now.Minute}_{now.Second}_{now.Millisecond}";
        }
    }

    public void AddTestData(params ReadOnlySpan<string> entries)
    {
        foreach (var entry in entries) mTestDatasw?.WriteLine(entry);
    }

    public void Dispose() => mTestDatasw?.Dispose();
}
