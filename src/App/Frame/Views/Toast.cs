namespace Wheelhouse.Frame;

/// <summary>
/// Short messages in the upper part of the screen, one after the other, and one that stays until it is cleared.
/// They take no input.
/// </summary>
public sealed class Toast
{
    Action<string, ToastSheme>? receiver;
    string? resident;
    int hidings;

    static Toast It => Application.Current.Part<Toast>();

    static ViewToast View
    {
        get
        {
            if (UIViewRoot.Find<ViewToast>() is null) CommonEvents.OpenView(ModuleType.MT_Toast);
            return UIViewRoot.Find<ViewToast>()!;
        }
    }

    /// <summary>The text key of the message that stays.</summary>
    public static string? GetCurrentResidentMessage => It.resident;

    public static bool GetCurResidentToastHide => It.hidings > 0;

    /// <summary>Takes the place of toasts while a page shows messages of its own; the one that stays is hidden then.</summary>
    public static Action<string, ToastSheme>? ToastAction
    {
        get => It.receiver;
        set
        {
            bool changes = It.receiver is null != value is null;
            It.receiver = value;
            if (changes) HideResidentMessage(value is not null);
        }
    }

    /// <summary>Blank messages are left out, and one that says the same as the last.</summary>
    /// <param name="secret">A code to be copied: it stays longer on the screen, and out of the log.</param>
    public static void MakeMessage(string? content, ToastSheme sheme, bool secret = false)
    {
        if (!Enum.IsDefined(sheme)) throw new ArgumentOutOfRangeException(nameof(sheme), sheme, null);
        if (content is null) return;
        if (It.receiver is { } receiver) receiver(content, sheme);
        else if (content.Trim(' ').Length > 0) View.Show(content, sheme, secret);
    }

    public static void MakeDirectMessage(string? content, ToastSheme sheme) => MakeMessage(content, sheme);

    /// <summary>Shows the text of a key until it is cleared. The first one stays.</summary>
    public static void MakeResidentMessage(string? key)
    {
        if (It.receiver is not null || It.resident is not null || string.IsNullOrEmpty(key)) return;
        It.resident = key;
        View.ShowResident(key);
    }

    public static void ClearCurrentResidentMessage()
    {
        if (It.resident is null) return;
        It.resident = null;
        View.ClearResident();
    }

    /// <summary>Pages that want the screen for themselves call this with true when they open and with false when they close.</summary>
    public static void HideResidentMessage(bool hide)
    {
        It.hidings = Math.Max(0, It.hidings + (hide ? 1 : -1));
        UIViewRoot.Find<ViewToast>()?.FadeResident(0);
    }
}
