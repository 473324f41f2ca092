using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;
using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>A real window: it shows a stage and tells it what people do.</summary>
/// <remarks>It can be handed to a scene before it is open, but not used.</remarks>
public sealed unsafe class DesktopWindow(WindowOptions options) : IWindow
{
    /// <summary>Milliseconds after which an opener that still runs has found a browser.</summary>
    const int OpenerTime = 60_000;

    FrameLoop loop = null!;
    PixelArea? edited;

    public static int Run(WindowOptions options, Func<DesktopWindow, IStage> start) => new DesktopWindow(options).Run(start);

    /// <summary>
    /// Opens the window, on the first thread of the process, and shows the stage that "start" returns until it is closed.
    /// Returns the exit code: 1 where no window can be opened; the user is told the reason.
    /// </summary>
    public int Run(Func<DesktopWindow, IStage> start)
    {
        if (OperatingSystem.IsLinux()) KeepMemory();
        SetHints();
        if (options.Offscreen) SDL_SetHintWithPriority("SDL_VIDEODRIVER", "offscreen", SDL_HINT_OVERRIDE);
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail($"No window can be opened: {Text(SDL_GetError())}");
        if (!options.Offscreen && Text(SDL_GetCurrentVideoDriver()) == "offscreen")
        {
            // SDL turned to this driver by itself.
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            return Fail("No window can be opened: there is no screen.");
        }
        using var opened = loop = new(options.GrowsWithScreen ? Enlarge(options) : options, () => start(this));
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var terminalClosed = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        try
        {
            loop.Run();
            loop.LetSave();
            return 0;
        }
        catch (NoSuitableGraphicsDeviceException)
        {
            return Fail("No window can be opened: the graphics driver offers no OpenGL 3.0.");
        }
        finally
        {
            loop.Stage?.Close();
        }

        void End(PosixSignalContext signal)
        {
            if (options.Offscreen) return;   // a tool may stay in one frame for minutes, so the signal ends it at once
            signal.Cancel = true;
            Close();
        }
    }

    /// <summary>Shows a message box of the system and waits until it is closed. Does nothing where there is no screen.</summary>
    public static void ShowMessage(string title, string message, bool isError = true)
    {
        const uint errorIcon = 0x10, otherIcon = 0x40;
        // Without a screen the box would crash the program
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && Text(SDL_GetCurrentVideoDriver()) != "offscreen")
            SDL_ShowSimpleMessageBox(isError ? errorIcon : otherIcon, title, message, window: 0);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    public string Title
    {
        get => loop.Window.Title;
        set => loop.Window.Title = value;
    }

    public PointerMode Pointer
    {
        get;
        set
        {
            field = value;
            loop.Input.Locked = value == PointerMode.Locked;
            PassFirstClick(value != PointerMode.Locked);
            SDL_SetRelativeMouseMode(value == PointerMode.Locked ? 1 : 0);
            SDL_SetWindowMouseGrab(loop.Window.Handle, value == PointerMode.Confined ? 1 : 0);
        }
    }

    public string Clipboard
    {
        get => TakeText(SDL_GetClipboardText());
        set => SDL_SetClipboardText(value);
    }

    public bool FullScreen
    {
        get => loop.FullScreen;
        set => loop.FullScreen = value;
    }

    public int FrameRate
    {
        get => loop.FrameRate;
        set => loop.FrameRate = value;
    }

    public void EditText(PixelArea? field)
    {
        if (field == edited) return;
        if (field is not { } area)
        {
            SDL_StopTextInput();
        }
        else
        {
            // Starting again would throw away what is being composed.
            if (edited is null) SDL_StartTextInput();
            area = area with { Y = loop.GraphicsDevice.PresentationParameters.BackBufferHeight - area.Y - area.Height };
            SDL_SetTextInputRect(&area);
        }
        edited = field;
    }

    public void OpenAddress(Uri address)
    {
        if (address.Scheme is not ("http" or "https") && !options.IsOwnPage(address))
            throw new ArgumentException($"Only web addresses and our own pages are opened, not {address}");
        // Windows finds no file whose name is escaped
        string target = OperatingSystem.IsWindows() && address.IsFile ? address.LocalPath : address.AbsoluteUri;
        using var opener = Process.Start(new ProcessStartInfo(target) { UseShellExecute = true });
        // On Linux this is a script, which fails soon where there is no browser; elsewhere it may be the browser itself
        if (OperatingSystem.IsLinux() && opener is not null && opener.WaitForExit(OpenerTime) && opener.ExitCode != 0)
            throw new Win32Exception($"Nothing here opens {address}");
    }

    /// <summary>Gives the gamepad that the user holds a short shake, from 0 to 1 strong.</summary>
    public void Vibrate(float strength) => loop.Input.Vibrate(strength);

    public void Close() => loop.Exit();

    public void ReleaseMemory() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);

    /// <summary>
    /// Has freed memory stay in the process. Without a GPU Mesa takes some MB for each picture and gives them back after it; when they
    /// stay, a picture of 200 draw calls takes a third of the time.
    /// </summary>
    static void KeepMemory()
    {
        const int trimThreshold = -1, mapThreshold = -3;
        mallopt(trimThreshold, 256 << 20);
        mallopt(mapThreshold, 32 << 20);
    }

    static void SetHints()
    {
        ReadOnlySpan<(string, string)> hints =
        [
            ("SDL_WINDOWS_DPI_AWARENESS", "permonitorv2"),
            ("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0"), // else the desktop drops its effects
            ("SDL_TOUCH_MOUSE_EVENTS", "0"), // fingers are no mouse
            ("SDL_IME_SHOW_UI", "1"),
            ("SDL_IME_SUPPORT_EXTENDED_TEXT", "1"), // else a composition ends after ten Chinese characters
            ("SDL_GAMECONTROLLER_USE_BUTTON_LABELS", "1"), // A is where it is printed, as pages name it
            ("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS", "0"), // nothing drives from behind another window
        ];
        foreach (var (name, value) in hints) SDL_SetHintWithPriority(name, value, SDL_HINT_OVERRIDE);
        PassFirstClick(true);
    }

    /// <summary>
    /// Whether a click that brings the window to the front also does something in it. While the mouse drives a robot, it would fire.
    /// </summary>
    static void PassFirstClick(bool on) => SDL_SetHintWithPriority("SDL_MOUSE_FOCUS_CLICKTHROUGH", on ? "1" : "0", SDL_HINT_OVERRIDE);

    /// <summary>A window that would look lost on its screen takes two thirds of it, in its shape.</summary>
    static WindowOptions Enlarge(WindowOptions options)
    {
        int x = 0, y = 0;
        if (OperatingSystem.IsLinux()) SDL_GetGlobalMouseState(&x, &y);   // there MonoGame opens it on the mouse's screen
        var place = (x, y);
        PixelArea free;
        if (SDL_GetDisplayUsableBounds(Math.Max(0, SDL_GetPointDisplayIndex(&place)), &free) != 0) return options;
        float times = Math.Min((float)free.Width / options.Width, (float)free.Height / options.Height) * 2 / 3;
        return times <= 1 ? options : options with { Width = (int)(times * options.Width), Height = (int)(times * options.Height) };
    }

    int Fail(string reason)
    {
        Console.Error.WriteLine(reason);
        if (!options.Offscreen) ShowMessage(options.Title, reason);   // started from a desktop, nobody sees the console
        return 1;
    }
}
