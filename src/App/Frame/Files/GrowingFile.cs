using System.Text;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// A text file that grows at its end and that only this user can read. While it can't be written, what is new waits for a better time.
/// </summary>
/// <param name="byteOrderMark">Whether a new file begins with one. Readers of JSON refuse it.</param>
sealed class GrowingFile(string path, bool byteOrderMark = false)
{
    /// <summary>Seconds until the next try, and how many characters wait for it at most.</summary>
    const int Pause = 10, Most = 1 << 20;

    readonly StringBuilder waiting = new();
    double next;
    bool failed;

    /// <summary>Bytes that the file had when it was written last.</summary>
    public long Length { get; private set; }

    public void Add(string text) => waiting.Append(text);

    /// <summary>Call it every frame: what came since the last one is written at once.</summary>
    public void Write()
    {
        double now = Application.Current.Scene.Time;
        if (waiting.Length == 0 || now < next) return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var writer = new StreamWriter(path, new UTF8Encoding(byteOrderMark), Files.Writing(FileMode.Append, secret: true)))
            {
                writer.Write(waiting);
                writer.Flush();
                Length = writer.BaseStream.Length;
            }
            waiting.Clear();
            failed = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            next = now + Pause;
            if (waiting.Length > Most) waiting.Clear();
            if (!failed) Debuger.LogError($"{path} can't be written: {exception.Message}");
            failed = true;
        }
    }
}
