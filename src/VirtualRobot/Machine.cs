/*
 * Answers what the application asks of the device it runs on. Requests through Take are answered
 * later or at once by events through the delivery, while Read writes its answer straight into the
 * caller's buffer. Copying a picture and choosing files are handed to the application's scene as
 * work, whose second function tells the result. A task that starts with the object watches the
 * window and sets InForeground, which tells the application of each change.
 */
using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Function = Wheelhouse.Bridge.ZylNativeFunctionKeys;

namespace Wheelhouse.Virtual;

/// <summary>The machine that the application runs on. It is on the robot's own network.</summary>
public sealed class Machine
{
    const string AccessPoint = "02:4f:21:00:00:01";

    readonly Delivery delivery;
    readonly Scene application;
    int brightness = 80;

    internal Machine(Delivery delivery, Scene application)
    {
        (this.delivery, this.application) = (delivery, application);
        // Without a window the choice is empty, so a request for files still gets its closing
        // event.
        ChooseFiles = application.Platform.Window is null ? static () => [] : FileDialog.Choose;
        application.Tasks.Run(FollowWindow());
    }

    /// <summary>Lets the user choose files, on a thread that may wait. Without a window nobody is there to choose.</summary>
    public Func<string[]> ChooseFiles { get; set; }

    /// <summary>Where the user keeps pictures.</summary>
    public string Pictures { get; set; } = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures), "Wheelhouse");

    /// <summary>Whether the application is in use. Minimised it is not; behind another window it still is.</summary>
    public bool InForeground
    {
        get;
        // Every assignment tells the application, even one of the same value. The initial true
        // does not pass through here, so nothing is told at creation.
        set
        {
            field = value;
            // The status travels as four bytes, lowest first: 1, 0, 0, 0 in the foreground.
            Span<byte> status = [value ? (byte)1 : (byte)0, 0, 0, 0];
            delivery.Tell(Event(Function.APPStatus), status);
            if (!value) return;
            // Whoever hears of the name reads the access point
            delivery.Tell(Event(Function.WiFiBSSID), AccessPoint);
            delivery.Tell(Event(Function.WiFiSSID), KeyValues.Network);
        }
    } = true;

    /// <summary>
    /// Answers given here reuse the event that came in, so they carry the same function. Functions
    /// not listed are ignored.
    /// </summary>
    internal void Take(ZylBridgeEvent e, Payload payload)
    {
        switch ((Function)e.SubType)
        {
            case Function.WiFiSSID: delivery.Tell(e, KeyValues.Network); break;
            case Function.WiFiBSSID: delivery.Tell(e, AccessPoint); break;
            case Function.SetBrightness: brightness = (int)(payload.Number ?? 0); break;
            case Function.SaveToLocalAlbum: SavePicture(payload.Text!); break;
            case Function.OpenFileDialog: application.Work(ChooseFiles, TellFiles); break;
        }
    }

    /// <summary>
    /// Returns the number of bytes written, 0 for a function without an answer. Some answers are
    /// text, others four-byte numbers, so a new case must pick the form its reader expects.
    /// </summary>
    internal int Read(Function function, Span<byte> answer)
    {
        switch (function)
        {
            case Function.BuildVersion: return Application.Version.Write(answer);
            case Function.UserAgent: return $"Wheelhouse/{Application.Version}".Write(answer);
            case Function.IsSurports5G: return "1".Write(answer);
            case Function.NotchHeight: return Write(0, answer);
            case Function.GetBrightness: return Write(brightness, answer);
            default: return 0;
        }
    }

    IEnumerator<Wait> FollowWindow()
    {
        while (true)
        {
            // Only a change from this state is told, so a window that starts minimised is first
            // reported when it is restored.
            bool minimized = application.Input.Minimized;
            while (application.Input.Minimized == minimized) yield return Wait.Frame;
            InForeground = !application.Input.Minimized;
        }
    }

    void SavePicture(string file) => application.Work(() =>
    {
        // Only the file's own name is kept, so a picture of the same name in the folder is
        // replaced. The folder is made if it is missing.
        File.Copy(file, Path.Combine(Directory.CreateDirectory(Pictures).FullName, Path.GetFileName(file)), overwrite: true);
        return file;
    }, saved =>
    {
        // A finished copy gives 3, denied access 0, and any other error, such as a missing source,
        // 1.
        byte result = saved.Error switch { null => 3, UnauthorizedAccessException => 0, _ => 1 };
        delivery.Tell(Event(Function.ShareFile), [result, 0, 0, 0]);
    });

    /// <summary>
    /// Two chosen files make three events: one for each, then one that names no file. That last one
    /// also follows an error or an empty choice.
    /// </summary>
    void TellFiles(Work<string[]> choice)
    {
        if (choice.Error is { } error) Debuger.LogWarning($"No files can be chosen: {error.Message}");
        else
            foreach (string file in choice.Result) delivery.Tell(Event(Function.OpenFileDialog), file);
        delivery.Tell(Event(Function.OpenFileDialog), "");
    }

    /// <summary>
    /// The buffer needs room for four bytes, or the write throws. A brightness of 80 becomes 80, 0,
    /// 0, 0.
    /// </summary>
    static int Write(int number, Span<byte> answer)
    {
        BinaryPrimitives.WriteInt32LittleEndian(answer, number);
        return sizeof(int);
    }

    static ZylBridgeEvent Event(Function function) => new(ZylBridgeEventType.NativeFunctions, (uint)function);
}
