namespace Wheelhouse.Frame;

/// <summary>A toast on its way to the view.</summary>
/// <param name="content">The text; of the message that stays, its key.</param>
/// <param name="showTime">The seconds that were asked for. The view gives every toast the same time.</param>
/// <param name="isHide">Whether the message that stays is hidden now.</param>
/// <param name="isSecret">A code to be copied: it stays longer on the screen, and out of the log.</param>
public sealed record ToastEntity(
    string content, float showTime, ToastIconType iconType, bool isResident, bool isHide, bool isSecret = false)
{
    /// <summary>The text as the log shows it; a secret one is left out.</summary>
    public override string ToString() => $"{(isSecret ? "***" : content)} {iconType}";
}
