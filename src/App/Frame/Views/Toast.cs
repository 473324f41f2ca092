namespace Wheelhouse.Frame;

/// <summary>
/// Short messages in the upper part of the screen, one after the other, and one that stays until it is cleared.
/// They take no input.
/// </summary>
public sealed class Toast
{
    const float ShowTime = 2;

    readonly Stack<bool> ResidentHideStack = [];
    Action<string, ToastSheme>? _toastAction;
    string? CurrentResidentMessage;
    bool CurResidentToastHide;

    static Toast It => Application.Current.Part<Toast>();

    /// <summary>The text key of the message that stays.</summary>
    public static string? GetCurrentResidentMessage => It.CurrentResidentMessage;

    public static bool GetCurResidentToastHide => It.CurResidentToastHide;

    /// <summary>Takes the place of toasts while a page shows messages of its own; the one that stays is hidden then.</summary>
    public static Action<string, ToastSheme>? ToastAction
    {
        get => It._toastAction;
        set
        {
            bool changes = It._toastAction is null != value is null;
            It._toastAction = value;
            if (changes) HideResidentMessage(value is not null);
        }
    }

    /// <summary>Blank messages are left out, and one that says the same as the last.</summary>
    /// <param name="secret">A code to be copied: it stays longer on the screen, and out of the log.</param>
    public static void MakeMessage(string? content, ToastSheme sheme, bool secret = false)
    {
        var icon = sheme switch
        {
            ToastSheme.Sucess => ToastIconType.Sucess,
            ToastSheme.Warning => ToastIconType.Warning,
            ToastSheme.Error => ToastIconType.Error,
            ToastSheme.Normal => ToastIconType.None,
            _ => throw new ArgumentOutOfRangeException(nameof(sheme), sheme, null),
        };
        if (content is not null && It._toastAction is { } receiver)
        {
            Debuger.Log($"ToastAction----->content:{(secret ? "***" : content)},sheme:{sheme}");
            receiver(content, sheme);
        }
        else
        {
            MakeMessage(content, icon, isResident: false, ShowTime, secret);
        }
    }

    /// <summary>Shows the text of a key.</summary>
    public static void Tell(string key, ToastSheme sheme) => MakeMessage(Languages.GetTextByKey(key), sheme);

    /// <summary>Hands any toast to the view, past the <see cref="ToastAction"/>.</summary>
    public static void MakeMessage(string? content, ToastIconType iconType, bool isResident, float showTime, bool secret = false)
    {
        if (content is null || content.Trim(' ').Length == 0) return;
        ShowViewToast();
        var entity = new ToastEntity(content, showTime, iconType, isResident, It.CurResidentToastHide, secret);
        EventMachine.SendEvent(CommonEventID.Event_UIView_Toast, entity);
    }

    public static void MakeDirectMessage(string? content, ToastSheme sheme) => MakeMessage(content, sheme);

    /// <summary>Shows the text of a key until it is cleared. The first one stays.</summary>
    public static void MakeResidentMessage(string? key)
    {
        if (It._toastAction is not null || It.CurrentResidentMessage is not null || string.IsNullOrEmpty(key)) return;
        It.CurrentResidentMessage = key;
        MakeMessage(key, ToastIconType.Error, isResident: true, ShowTime);
    }

    public static void ClearCurrentResidentMessage()
    {
        if (It.CurrentResidentMessage is null) return;
        It.CurrentResidentMessage = null;
        EventMachine.SendEvent(ToastEvent.ClearResidentToast);
    }

    /// <summary>Pages that want the screen for themselves call this with true when they open and with false when they close.</summary>
    public static void HideResidentMessage(bool hide)
    {
        if (hide) It.ResidentHideStack.Push(It.CurResidentToastHide);
        else if (!It.ResidentHideStack.TryPop(out hide)) return;
        It.CurResidentToastHide = hide;
        EventMachine.SendEvent(ToastEvent.HideResidentToast, hide);
    }

    /// <summary>Opens the view, unless it is open. It stays so.</summary>
    public static void ShowViewToast()
    {
        if (!UIViewRoot.ViewIsExist(ModuleType.MT_Toast)) CommonEvents.OpenView(ModuleType.MT_Toast);
    }
}
