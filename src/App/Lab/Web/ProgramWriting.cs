using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>The store throws when it can't write a file; here the user is told.</summary>
static class ProgramWriting
{
    public static bool Try(Action write)
    {
        try { write(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Debuger.LogWarning($"lab : can't write : {error.Message}");
            Toast.Tell("lab_save_failed_toast", ToastSheme.Error);
            return false;
        }
        return true;
    }
}
