using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Store;

/// <summary>Takes program files that the user opens outside the application into the lab.</summary>
public sealed class ZylDspReceiveController : Component
{
    protected override void OnStart()
    {
        if (Outside.Current.OpenedFile is { } file) RecerveDspCallBack(file);
    }

    /// <summary>The lab gets a copy, which goes when it has been read: the file itself stays the user's.</summary>
    public void RecerveDspCallBack(string path)
    {
        Debuger.Log($"dsp:did receive dsp , path : {path}");
        if (!path.Contains(".dsp", StringComparison.OrdinalIgnoreCase)) return;
        if (Scene.Platform.Browser is null)
        {
            Toast.Tell("lab_program_linux_only", ToastSheme.Warning);
            return;
        }
        if (ProgramFolder.ReadText(path) is not { } content) return;
        string copy = Path.Combine(Common.GetPersistentDataPath, "Inbox", "program.dsp");
        try
        {
            Files.Replace(copy, content);
            if (ZylLabManager.Instance.OnReceivedDspFile(copy) is not { IsValid: true } program) return;
            EventMachine.SendEvent(DspReceiverEvent.GetDspPath, program);
            Toast.Tell("lab_receive_dsp_sucess_toast", ToastSheme.Sucess);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"{path} can't be taken in: {error.Message}");
            Toast.Tell("lab_save_failed_toast", ToastSheme.Error);
        }
        finally
        {
            if (File.Exists(copy)) File.Delete(copy);
        }
    }
}
