/*
 * Imports the chosen files one by one and sums them up in a single toast, while
 * VirtualControlManager forwards the event of each imported program to the pages.
 */
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Lab.Web;

/// <summary>Takes the files that the user has chosen into the lab, and says how that went.</summary>
static class ProgramImport
{
    public static void OnOpenFiles(List<string> paths)
    {
        if (paths.Count == 0) return;   // the dialog was cancelled
        // Counting is what runs the imports; a file that yields false doesn't hold up the next.
        int imported = paths.Index().Count(static file => Import(file.Index, file.Item));
        // Of three files, three imported count as success, none as fail1, one or two as fail2.
        var (key, sheme) = imported == paths.Count ? ("lab_import_dsp_sucess_toast", ToastSheme.Sucess)
            : (imported == 0 ? "lab_import_dsp_fail1 _toast" : "lab_import_dsp_fail2 _toast", ToastSheme.Error);
        Toast.Tell(key, sheme);
    }

    static bool Import(int index, string path)
    {
        Debuger.Log($"dsp:did receive dsp {index}, path{path}");
        try
        {
            if (!path.Contains(".dsp", StringComparison.OrdinalIgnoreCase)) return false;
            if (ZylLabManager.Instance.OnReceivedDspFile(path) is not { } program) return false;
            EventMachine.SendEvent(DspReceiverEvent.GetDspPath, program);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Any other exception ends the batch before its toast.
            Debuger.LogWarning($"{path} can't be imported: {error.Message}");
            return false;
        }
    }
}
