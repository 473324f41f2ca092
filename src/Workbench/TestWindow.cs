/*
 * Implements the window without a screen, by keeping what is set or passed in, so that a caller
 * can read it back.
 */
using Engine;

namespace Wheelhouse.Workbench;

/// <summary>A window that only remembers what was asked of it.</summary>
public sealed class TestWindow : IWindow
{
    public string Title { get; set; } = "";
    public PointerMode Pointer { get; set; }
    public string Clipboard { get; set; } = "";
    public bool FullScreen { get; set; }
    public int FrameRate { get; set; }
    public List<Uri> Opened { get; } = [];
    public bool Closed { get; private set; }
    /// <summary>
    /// The field of the last EditText call; null before the first call and after EditText(null)
    /// alike.
    /// </summary>
    public PixelArea? Edited { get; private set; }
    public void EditText(PixelArea? field) => Edited = field;
    public void OpenAddress(Uri address) => Opened.Add(address);
    public void Close() => Closed = true;
}
