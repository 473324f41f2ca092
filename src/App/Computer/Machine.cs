using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Function = Wheelhouse.Bridge.ZylNativeFunctionKeys;

namespace Wheelhouse.Computer;

/// <summary>The computer that the application runs on. Device libraries pass on to it what the application asks of its system.</summary>
public sealed class Machine
{
    readonly ILibraryEvents events;
    readonly Scene application;
    int brightness = 80;

    /// <param name="events">Leads to the application.</param>
    /// <param name="robot">Whose networks are offered beside the system's.</param>
    public Machine(ILibraryEvents events, Scene application, IRobotNetworks robot)
    {
        this.events = events;
        this.application = application;
        WiFi = new(events, application, robot);
        ChooseFiles = application.Platform.Window is null ? static () => [] : () => FileDialog.Choose(Documents);
    }

    public MachineWiFi WiFi { get; }

    /// <summary>Lets the user choose files, on a thread that may wait. Without a window nobody is there to choose.</summary>
    public Func<string[]> ChooseFiles { get; set; }

    /// <summary>Where the user keeps pictures.</summary>
    public string Pictures { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify), "Wheelhouse");

    /// <summary>Where shared files go, and files to import are looked for first.</summary>
    public string Documents { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.MyDocuments, Environment.SpecialFolderOption.DoNotVerify), "Wheelhouse");

    /// <summary>Does what the application asks of its computer, with a text or a number.</summary>
    public void Receive(ZylBridgeEvent e, string? text, ulong? number)
    {
        switch ((Function)e.SubType)
        {
            case Function.WiFiSSID: WiFi.SendNetwork(); break;
            case Function.WiFiBSSID: WiFi.SendAccessPoint(); break;
            case Function.RefreshWiFiList: WiFi.SendList(); break;
            case Function.WLANWiFiSelection: WiFi.Join(WiFiSelection.Decode(text!)); break;
            case Function.OpenSettingsView: WiFi.OpenSettings(); break;
            case Function.SetBrightness: brightness = (int)(number ?? 0); break;
            case Function.SaveToLocalAlbum: SavePicture(text!); break;
            case Function.ShareFile: Share(text ?? ""); break;
            case Function.OpenFileDialog: application.Work(ChooseFiles, SendFiles); break;
        }
    }

    /// <summary>Answers at once.</summary>
    /// <returns>The bytes written; 0 for no answer.</returns>
    public int Read(Function function, Span<byte> answer)
    {
        switch (function)
        {
            case Function.BuildVersion: return Application.Version.Write(answer);
            case Function.UserAgent: return $"Wheelhouse/{Application.Version}".Write(answer);
            case Function.IsSurports5G: return "1".Write(answer);
            case Function.EthernetConnectivity: return Write(WiFi.ReadCable() ? 1 : 0, answer);
            case Function.NotchHeight: return Write(0, answer);
            case Function.GetBrightness: return Write(brightness, answer);
            default: return 0;
        }
    }

    void SavePicture(string file) => application.Work(() => CopyTo(Pictures, file), saved =>
    {
        byte result = saved.Error switch { null => 3, UnauthorizedAccessException => 0, _ => 1 };
        events.Send(Event(Function.ShareFile), [result, 0, 0, 0]);
    });

    void Share(string file) => application.Work(() => CopyTo(Documents, file),
        shared => events.Send(Event(Function.ShareFile), [shared.Error is null ? (byte)2 : (byte)1, 0, 0, 0]));

    /// <summary>Copies a file to a folder of the user, with a number added where its name is taken.</summary>
    static string CopyTo(string folder, string file)
    {
        string stem = Path.Combine(Directory.CreateDirectory(folder).FullName, Path.GetFileNameWithoutExtension(file));
        string copy = stem + Path.GetExtension(file);
        for (int number = 1; Path.Exists(copy); number++) copy = $"{stem} ({number}){Path.GetExtension(file)}";
        File.Copy(file, copy);
        return copy;
    }

    void SendFiles(Work<string[]> choice)
    {
        if (choice.Error is System.ComponentModel.Win32Exception)   // the dialog's program is missing
            Toast.Tell("lab_no_file_dialog_toast", ToastSheme.Error);
        if (choice.Error is { } error) Debuger.LogWarning($"No files can be chosen: {error.Message}");
        else
            foreach (string file in choice.Result) events.Send(Event(Function.OpenFileDialog), file);
        events.Send(Event(Function.OpenFileDialog), "");
    }

    static int Write(int number, Span<byte> answer)
    {
        BinaryPrimitives.WriteInt32LittleEndian(answer, number);
        return sizeof(int);
    }

    internal static ZylBridgeEvent Event(Function function) => new(ZylBridgeEventType.NativeFunctions, (uint)function);
}
