using Engine;

namespace Wheelhouse.Workbench;

/// <summary>A window that opens no browser and shares no clipboard, and notes when the program quits.</summary>
sealed class RoamWindow : IWindow
{
    public bool IsClosed { get; private set; }
    public string Title { get; set; } = "";
    public PointerMode Pointer { get; set; }
    public string Clipboard { get; set; } = "";
    public bool FullScreen { get; set; }
    public int FrameRate { get; set; } = 60;
    public void EditText(PixelArea? field) { }
    public void OpenAddress(Uri address) { }
    public void Close() => IsClosed = true;
}
