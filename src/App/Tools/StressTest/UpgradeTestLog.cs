using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>The text file of one stress test. Every entry is in it at once.</summary>
sealed class UpgradeTestLog(StreamWriter mTestDatasw) : IDisposable
{
    public static string Folder => Common.GetPersistentDataPath + "/UpgradeTest";

    /// <summary>The time of day in UTC+8, wherever the machine stands.</summary>
    public static string TestStamp
    {
        get
        {
            var now = Application.Current.Scene.Now.ToOffset(TimeSpan.FromHours(8));
            return $"{now.Year}-{now.Month}-{now.Day}-{now.Hour}_{now.Minute}_{now.Second}_{now.Millisecond}";
        }
    }

    /// <summary>Makes the log's file; null where it can't be made, and the test runs without.</summary>
    public static UpgradeTestLog? CreateLogFile()
    {
        try
        {
            Directory.CreateDirectory(Folder);
            return new(new($"{Folder}/TestData{TestStamp}.txt") { AutoFlush = true, NewLine = "\n" });
        }
        catch (IOException error)
        {
            Debuger.LogWarning(error.Message);
            return null;
        }
    }

    public void AddTestData(params ReadOnlySpan<string> entries)
    {
        foreach (var entry in entries) mTestDatasw.WriteLine(entry);
    }

    public void Dispose() => mTestDatasw.Dispose();
}
