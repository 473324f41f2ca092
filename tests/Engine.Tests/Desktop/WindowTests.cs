/*
 * Runs a real window on a virtual screen and puts it through pictures, mouse, keyboard, touch,
 * gamepads, full screen and hiding. Run starts DesktopWindow twice, first without a screen and
 * then with one, and Start builds the scene and the ScriptedStage for it. The script is one long
 * iterator: the code between two yields acts, and each yield hands the stage a condition to wait
 * for before the code goes on. The parts share window, scene and stage, and later ones rely on
 * what earlier ones left, such as the window's size. When the script ends, the stage closes the
 * window.
 */
using System.Numerics;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using System.Text;
using Engine.Desktop;

namespace Engine.Tests.Desktop;

/// <summary>
/// The only test with a real window, on a screen of its own. One process can open one such window, so it does everything in turn.
/// </summary>
public sealed unsafe partial class WindowTests
{
    const string Library = "libSDL2-2.0.so.0";
    const int GameController = 1;

    const string Pieces = """
        <Templates><Template name="Page">
          <Node add="Canvas">
            <Button name="OK" x="0" y="300" w="300" h="150"><Image /></Button>
            <InputField name="Name" x="0" y="0" w="600" h="150">
              <Image /><Node name="Area" add="Mask"><TextMarks name="Marks" /><Text name="Text" /><Text name="Hint" /></Node>
            </InputField>
          </Node>
        </Template></Templates>
        """;

    /// <summary>
    /// The scene reports its exceptions here instead of throwing them, so Run must look at the list
    /// at the end.
    /// </summary>
    readonly List<Exception> errors = [];
    /// <summary>
    /// Set by Start when the window asks for its stage, so it is null until then.
    /// </summary>
    ScriptedStage? stage;

    [LinuxFact]
    public void A_window_shows_pictures_and_hears_mouse_keys_fingers_and_gamepads()
    {
        Exception? failure = null;
        var thread = new Thread(() =>
        {
            // An exception that left the thread would end the whole test process. It is kept and
            // thrown again after Join, with its first stack trace.
            try { Run(); }
            catch (Exception error) { failure = error; }
        });
        thread.Start();
        thread.Join();
        if (failure is not null) ExceptionDispatchInfo.Throw(failure);
    }

    void Run()
    {
        // .NET keeps variables to itself, but the window's libraries ask the C library.
        setenv("DISPLAY", "", 1);
        // With an empty DISPLAY no window can open and Run returns 1. The null screen is only
        // captured here; nothing would use it before the first step of the script.
        Assert.Equal(1, DesktopWindow.Run(new("No screen"), Start(null!)));

        // The screen is as large as the window, so a place in the window is taken to be the same
        // place on the screen. ColorsAt and Place both count on that.
        using var screen = new VirtualScreen(TestPicture.Width, TestPicture.Height);
        setenv("DISPLAY", screen.Name, 1);
        Assert.Equal(0, DesktopWindow.Run(new("Test", TestPicture.Width, TestPicture.Height), Start(screen)));
        Assert.Empty(errors);
        Assert.True(stage!.Closed);
    }

    /// <summary>
    /// Script is an iterator, so calling it here runs none of its code. By the time its first step
    /// asks for stage, the field has been assigned.
    /// </summary>
    Func<DesktopWindow, IStage> Start(VirtualScreen screen) => window =>
    {
        var templates = new Templates(typeof(WindowTests).Assembly);
        templates.Load(Pieces, "Pieces.xml");
        var scene = new Scene(new() { Fonts = new EvenFonts(), Templates = templates, Report = errors.Add, Window = window });
        scene.Open("Page");
        return stage = new(window, scene, Script(screen, window, scene));
    };

    IEnumerator<(string, Func<bool>)> Script(VirtualScreen screen, DesktopWindow window, Scene scene)
    {
        // These calls only create the iterators. SelectMany starts a part when the one before has
        // ended, so the actions of two parts do not mix.
        IEnumerable<(string, Func<bool>)>[] parts =
        [
            Pictures(screen), Mouse(screen, window, scene), Keys(screen, scene), Fingers(scene.Input), Gamepads(scene.Input),
            FullScreen(screen, window), OutOfSight(screen),
        ];
        foreach (var step in parts.SelectMany(part => part)) yield return step;
    }

    IEnumerable<(string, Func<bool>)> Pictures(VirtualScreen screen)
    {
        byte[] read = [];
        // Runs after each step that has graphics, until it is set to null. Picture and targets are
        // made and disposed of every time, so that is put to the test as well.
        stage!.Paint = graphics =>
        {
            using var picture = new TestPicture(graphics);
            using var target = graphics.CreateTarget(TestPicture.Width, TestPicture.Height);
            picture.Draw(target);
            // The new array is assigned before Read fills it. The script looks at it only after
            // Paint has returned, so a length above zero means a finished picture.
            target.Read(read = new byte[TestPicture.Width * TestPicture.Height * 4]);
            // A target is disposed of while it is the one being drawn into; the picture for the
            // window must still come out whole after it.
            using var dropped = graphics.CreateTarget(100, 100, samples: 4);
            graphics.Begin(dropped);
            dropped.Dispose();   // drawing goes on
            picture.Draw(null);
        };
        yield return ("a picture", () => read.Length > 0);
        foreach (var (what, x, y, color) in TestPicture.Marks)
        {
            // The text is put together once, before the waiting, so it names the colour seen at
            // that time. The condition reads the screen anew on each call.
            yield return ($"{what} in the window, {color}, but {screen[x, y]}", () => Near(screen[x, y], color));
            // Rows come from the top, with four bytes a pixel: the mark at (20, 460) starts at
            // (460 × 640 + 20) × 4 = 1177680.
            var pixel = read.AsSpan((y * TestPicture.Width + x) * 4, 4);
            Assert.True(Near(new(pixel[0], pixel[1], pixel[2]), color), $"{what} in a target is {pixel[0]}, {pixel[1]}, {pixel[2]}");
        }
        // Otherwise the picture would go on covering the scene, and the stage would report every
        // step as drawn.
        stage.Paint = null;
    }

    /// <summary>
    /// Allows for rounding in each channel and ignores alpha: 156 passes for 158, but 155 does not.
    /// </summary>
    static bool Near(Color a, Color b) => Math.Abs(a.R - b.R) <= 2 && Math.Abs(a.G - b.G) <= 2 && Math.Abs(a.B - b.B) <= 2;

    static IEnumerable<(string, Func<bool>)> Mouse(VirtualScreen screen, DesktopWindow window, Scene scene)
    {
        var input = scene.Input;
        int clicks = 0;
        scene.Root["Page/OK"].Get<Button>()!.Click += () => clicks++;
        // X counts a turn of the wheel as a button too: button 1 here is the left one, and button
        // 4 below is one notch up.
        screen.Do($"mousemove {Place(scene, "Page/OK")} click 1");
        yield return ("a click", () => clicks == 1);
        screen.Do("click 4");
        yield return ("a turn of the wheel", () => input.Scrolled == Vector2.UnitY);

        var before = input.MousePosition;
        Vector2 turned = default;
        window.Pointer = PointerMode.Locked;
        screen.Do("mousemove_relative 30 10 mousedown 3");
        // The movement may arrive spread over several steps, so the condition adds it up and must
        // be called once a step. Down is negative in the scene, hence -10.
        yield return ("a turn of the locked mouse", () => (turned += input.MouseMovement) == new Vector2(30, -10));
        yield return ("its right button", () => input.IsHeld(Key.MouseRight));
        // A locked mouse reports movement, but its position stays where it was.
        Assert.Equal(before, input.MousePosition);
        screen.Do("mouseup 3");
        window.Pointer = PointerMode.Free;

        screen.Do("search --name Test windowsize 600 400");
        // Later parts need this size: Place reads it for the next click, and Fingers reckons with
        // 600 by 400.
        yield return ("another size", () => scene.Screen == new Vector2(600, 400));
    }

    static IEnumerable<(string, Func<bool>)> Keys(VirtualScreen screen, Scene scene)
    {
        var field = scene.Root["Page/Name"].Get<InputField>()!;
        screen.Do($"mousemove {Place(scene, "Page/Name")} click 1");
        yield return ("a field to type in", () => field.Editing);
        screen.Do("type Hello!");
        yield return ("typing", () => field.Value == "Hello!");
        // Without a delay, keys can go down and up again between two steps, and both shortcuts
        // must still be noticed.
        screen.Do("key --delay 0 ctrl+a ctrl+c");
        yield return ("a copy by keys that are quicker than a frame", () => scene.Clipboard == "Hello!");
        // Return ends the typing, so the w that is held next does not get into the field; the
        // value is checked again below.
        screen.Do("key Return keydown w");
        yield return ("a held key", () => scene.Input.IsHeld(Key.W));
        // The key is still down on the keyboard when the focus goes, so only the loss of focus can
        // release it.
        screen.Do("windowfocus 1");
        yield return ("its release with the focus", () => !scene.Input.Focused && scene.Input.Held.Count == 0);
        // The key comes up before the focus returns, so that it does not count as held again.
        screen.Do("keyup w search --name Test windowfocus");
        yield return ("the focus again", () => scene.Input.Focused);
        Assert.Equal("Hello!", field.Value);

        // A syllable that is ended by a blank, as an input method for Korean has it reported
        field.Value = "";
        screen.Do($"mousemove {Place(scene, "Page/Name")} click 1");
        yield return ("the field again", () => field.Editing);
        // The text of the blank is sent before that of the finished syllable, and an empty
        // composition comes last. The field must nevertheless put the syllable first.
        Write(SdlEventType.TextEditing, "녕");
        yield return ("a syllable that is composed", () => scene.Input.Composition == "녕");
        Report(new() { Type = SdlEventType.KeyDown, Key = new(1, State: 1, Repeated: 0, Scancode: 44, Keycode: ' ') });
        Write(SdlEventType.TextInput, " ");
        Write(SdlEventType.TextInput, "녕");
        Write(SdlEventType.TextEditing, "");
        yield return ("the syllable before the blank", () => field.Value == "녕 ");
    }

    static void Write(SdlEventType type, string text)
    {
        // The buffer starts as zeros, and those left after the text end it, as C expects. GetBytes
        // throws if the text does not fit.
        var bytes = new SdlEvent.Utf8();
        Encoding.UTF8.GetBytes(text, bytes);
        Report(new() { Type = type, Text = new(1, bytes) });
    }

    /// <summary>No tool moves fingers, so they come as SDL would report them.</summary>
    static IEnumerable<(string, Func<bool>)> Fingers(InputState input)
    {
        Touch(SdlEventType.FingerDown, 70, 0.5f);
        Touch(SdlEventType.FingerDown, 80, 1);
        yield return ("two fingers", () => input.Touches.Count == 2);
        Assert.Equal([0, 1], input.Touches.Select(t => t.Id));
        // Shares of the window become pixels from 0 to 599 and 0 to 399: 0.5 × 599 = 299.5, and 0
        // from the top is 399 from the bottom.
        Assert.Equal((new(299.5f, 399), 0.25f), (input.Touches[0].Position, input.Touches[0].Pressure));
        Touch(SdlEventType.FingerUp, 70, 0.5f);
        Touch(SdlEventType.FingerDown, 90, 0);
        // Finger 90 takes the number 0 that finger 70 left free. Its X of 0 tells it from the old
        // touch at 299.5.
        yield return ("a third finger in place of the first", () => input.Touches.Any(t => t is { Id: 0, Position.X: 0 }));
    }

    static void Touch(SdlEventType type, long finger, float x) =>
        Report(new() { Type = type, Finger = new(1, finger, x, 0, 0, 0, 0.25f) });

    /// <summary>
    /// SDL copies the event into its queue, so the address of a parameter is good enough.
    /// </summary>
    static void Report(SdlEvent happened) => SDL_PushEvent(&happened);

    static IEnumerable<(string, Func<bool>)> Gamepads(InputState input)
    {
        int place = SDL_JoystickAttachVirtual(GameController, axes: 6, buttons: 15, hats: 0);
        yield return ("a gamepad", () => input.Gamepads.Count == 1);
        nint pad = SDL_JoystickOpen(place);
        SDL_JoystickSetVirtualButton(pad, (int)PadButton.Start, 1);
        // SDL counts up as negative, so the lowest value must arrive as exactly 1.
        SDL_JoystickSetVirtualAxis(pad, (int)PadAxis.LeftY, short.MinValue);
        yield return ("a button and a stick pushed up",
            () => input.Gamepads[0] is var held && held[PadButton.Start] && held[PadAxis.LeftY] == 1);
        // This one has its A on the right
        string id = Convert.ToHexStringLower(SDL_JoystickGetDeviceGUID(place).ToByteArray());
        // The id is the device's GUID in hex, byte by byte as SDL has it; Guid.ToString would swap
        // some of them. The first mapping holds when the hint for button labels is on and makes
        // button 1 the A; the second holds when it is off and makes it the B. Pressing button 1
        // thus shows which one is in force.
        foreach (string layout in (string[])["a:b1,b:b0,hint:", "a:b0,b:b1,hint:!"])
            SDL_GameControllerAddMapping($"{id},Pad,{layout}SDL_GAMECONTROLLER_USE_BUTTON_LABELS:=1,");
        SDL_JoystickSetVirtualButton(pad, 1, 1);
        yield return ("the button that is marked A", () => input.Gamepads[0][PadButton.A]);
        SDL_JoystickDetachVirtual(place);
        yield return ("its unplugging", () => input.Gamepads.Count == 0);
    }

    static IEnumerable<(string, Func<bool>)> FullScreen(VirtualScreen screen, DesktopWindow window)
    {
        screen.Do("key F11");
        yield return ("the full screen", () => window.FullScreen);
        screen.Do("key F11");
        yield return ("the window again", () => !window.FullScreen);
    }

    /// <summary>A window without a place on the screen, as when it is minimised, lives on and draws nothing.</summary>
    IEnumerable<(string, Func<bool>)> OutOfSight(VirtualScreen screen)
    {
        screen.Do("search --name Test windowunmap");
        // Unseen grows by one with each step without graphics, so this also shows that the steps
        // go on while the window is hidden.
        yield return ("many steps without a picture", () => stage!.Unseen > 30);
        screen.Do("search --name Test windowmap");
        yield return ("pictures again", () => stage!.Unseen == 0);
    }

    /// <summary>The middle of a node, as xdotool counts.</summary>
    static string Place(Scene scene, string path)
    {
        var node = scene.Root[path];
        // The scene counts y from the bottom and xdotool from the top, hence the subtraction. The
        // result holds only for the present size, so wait for a change of size before calling
        // this.
        var place = Vector2.Transform(node.Corner + node.Size / 2, node.World);
        return $"{(int)place.X} {(int)(scene.Screen.Y - place.Y)}";
    }

    /// <summary>
    /// A replace of 1 overwrites a value that is already set, which the second call in Run needs.
    /// </summary>
    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setenv(string name, string value, int replace);
    [LibraryImport(Library)] private static partial int SDL_PushEvent(SdlEvent* happened);
    [LibraryImport(Library)] private static partial int SDL_JoystickAttachVirtual(int type, int axes, int buttons, int hats);
    [LibraryImport(Library)] private static partial int SDL_JoystickDetachVirtual(int place);
    [LibraryImport(Library)] private static partial Guid SDL_JoystickGetDeviceGUID(int place);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SDL_GameControllerAddMapping(string mapping);
    [LibraryImport(Library)] private static partial nint SDL_JoystickOpen(int place);
    [LibraryImport(Library)] private static partial int SDL_JoystickSetVirtualButton(nint pad, int button, byte down);
    [LibraryImport(Library)] private static partial int SDL_JoystickSetVirtualAxis(nint pad, int axis, short value);
}
