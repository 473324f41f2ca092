/*
 * Runs real Chromium pages and checks what passes between page and scene: input going in, and
 * pictures, messages, clipboard text and the news of a loss coming out. Two tests go through a
 * WebView on a canvas, and the last opens a page directly with Viewer as its host. Page and test
 * run side by side, so the steps wait on a condition through WebUser, not on a fixed number of
 * frames. App.Browser has to be set before Start in the tests that use a WebView.
 */
using System.Diagnostics;
using App.Tests.Frame;
using Engine;
using Wheelhouse.Workbench;

namespace App.Tests.Lab;

/// <summary>The web view with the real browser, in real time.</summary>
public sealed class BrowserTests : FrameTest
{
    /// <summary>
    /// The fixed positions and the 30 pixel line height are what the caret checks count on. The
    /// script logs input events for later questions and greets the host as soon as it runs, so the
    /// first message also proves that the page is up.
    /// </summary>
    const string Html = """
        <body style="margin:0"><textarea style="width:300px;height:100px;font:20px/30px Inter"></textarea>
        <p contenteditable style="position:absolute;left:200px;top:300px;margin:0;font:20px/30px Inter"><br></p>
        <script>
          const log = [];
          for (const type of ["pointerdown", "contextmenu", "wheel"])
            addEventListener(type, event => log.push(`${type} ${event.pointerType ?? event.deltaY} ${event.clientX},${event.clientY}`));
          sendToHost("control://hello?to=ä");
        </script>
        """;

    sealed class Echo : HttpMessageHandler
    {
        /// <summary>
        /// Answers with the method and the body it was sent, so the reply shows that both survived
        /// the way out of the page.
        /// </summary>
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
            new() { Content = new StringContent($"{request.Method} {await request.Content!.ReadAsStringAsync(stop)}") };
    }

    [Fact]
    public void A_page_talks_takes_input_stays_where_it_may_be_and_its_death_is_told()
    {
        var browser = new Chromium();
        App.Browser = browser;
        Start();
        var view = Scene.Root.AddChild("Canvas").Add<Canvas>().Node.AddChild("Page").Add<WebView>();
        var (web, input) = (new WebUser(Headless), Scene.Input);
        List<string> messages = [];
        // The filter admits one host. The service request further down goes to another host and is
        // answered by Echo.
        view.Setup = new(PathOf("Browser"), address => address.Host == "own.invalid") { Web = new Echo() };
        // The margins take 100 + 500 from a width of 1280 and 20 from a height of 720, which
        // leaves the 680 by 700 that the page must report. They also shift the page, so every
        // point goes through ToScreen.
        view.Margins = (100, 20, 500, 0);
        view.Message += messages.Add;
        view.LoadFailed += messages.Add;
        view.Lost += () => messages.Add("lost");
        view.Load("https://own.invalid/", Html);
        web.Await(() => messages.Count > 0, "the page");
        web.Await(() => view.Pictures > 0, "its picture");
        web.AwaitTrue("innerWidth == 680 && innerHeight == 700");

        web.Click(view.ToScreen(new(30, 40)));
        Headless.Type("ab");
        Headless.Tap(Key.Backspace);
        Headless.Tap(Key.Return);
        // "ab" less one letter plus Return gives "a\n", so the caret now stands in the second line
        // of the textarea.
        web.AwaitTrue("document.activeElement.value == 'a\\n'");
        // The paragraph is empty and starts at 200,300. The textarea's caret is in its second
        // line, hence y = 30. The textarea comes last so that it keeps the focus for the paste
        // below.
        foreach (var (field, x, y) in (ReadOnlySpan<(string, int, int)>)[("p", 200, 300), ("textarea", 0, 30)])
        {
            web.Ask($"document.querySelector('{field}').focus()");
            input.Compose("ni");
            // The lower left corner of the line, as y + 30 is one line height further down the
            // page.
            var corner = view.ToScreen(new(x, y + 30));
            // The page may answer before or after it shows the two letters
            web.Await(() => Window.Edited is { Height: 30 } line && line.X - corner.X is >= 0 and < 30 && corner.Y - line.Y is >= 0 and < 8,
                $"the caret's place in {field}");
            // An empty composition takes "ni" back, otherwise the letters would turn up in the
            // copied text.
            input.Compose("");
            Headless.Run();
        }
        Scene.Clipboard = "ä+&%'\"\\";
        Headless.Tap(Key.LeftControl, Key.V);
        // The value already holds the two characters "a\n", so more than two means that the paste
        // has arrived.
        web.AwaitTrue("document.activeElement.value.length > 2");
        Headless.Tap(Key.LeftControl, Key.A);
        Headless.Tap(Key.LeftControl, Key.C);
        web.Await(() => Scene.Clipboard == "a\nä+&%'\"\\", "the copy");

        input.Scroll(new(0, -1));
        // Waiting here fixes the order of the log: the click and the wheel make two entries, the
        // right button adds pointerdown and contextmenu, and the touch adds the fifth.
        web.AwaitTrue("log.length == 2");
        Headless.Tap(Key.MouseRight);
        input.Pointer(0, PointerPhase.Down, view.ToScreen(new(600, 600)));
        input.Pointer(0, PointerPhase.Up, view.ToScreen(new(600, 600)));
        web.AwaitTrue("log.length == 5");
        Assert.Equal(
            "pointerdown mouse 30,40; wheel 100 30,40; pointerdown mouse 30,40; contextmenu mouse 30,40; pointerdown touch 600,600",
            $"{web.Ask("log.join('; ')")}");

        // None of the three may leave a trace: the alert must not block the script that follows,
        // and the comparison below allows neither a further message nor another address.
        web.Ask("alert('stop'); open('https://other.invalid/'); location = 'https://other.invalid/'");
        // The page's escape turns "POST ä" into "POST%20%E4", and going to a control address
        // arrives as a message while the page stays where it is.
        web.Ask("fetch('https://service.invalid/', { method: 'POST', body: 'ä' }).then(reply => reply.text())"
            + ".then(text => location = `control://${escape(text)}`)");
        web.Await(() => messages.Count > 1, "the service's reply");
        Assert.Equal(["control://hello?to=ä", "control://POST%20%E4", "https://own.invalid/"],
            [.. messages, $"{web.Ask("location.href")}"]);

        using (var process = Process.GetProcessById(browser.ProcessId!.Value)) process.Kill(entireProcessTree: true);
        web.Await(() => messages.Contains("lost"), "the loss");
        Assert.Null(browser.ProcessId);
    }

    [Fact]
    public void Impatient_clicks_do_not_end_a_page_whose_browser_is_slow_to_start()
    {
        App.Browser = new Chromium();
        Start();
        string slow = PathOf("slow-browser");
        // The script sleeps for two seconds and then becomes the browser with the same arguments,
        // so the click below meets a page that cannot answer yet.
        File.WriteAllText(slow, $"#!/bin/sh\nsleep 2\nexec {Chromium.Find()} \"$@\"\n");
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(slow, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        var view = Scene.Root.AddChild("Canvas").Add<Canvas>().Node.AddChild("Page").Add<WebView>();
        view.Setup = new(PathOf("Browser"), static _ => true) { Program = slow };
        view.Load("https://own.invalid/", Html);
        var web = new WebUser(Headless);
        Headless.Run();
        web.Click(Scene.Screen / 2);
        Headless.Seconds(11);
        Assert.Null(view.Loss);
        // An array is true in JavaScript even when empty, so this asks whether the page's own
        // script has run.
        web.AwaitTrue("log");
    }

    /// <summary>Takes a page's pictures, and does nothing else.</summary>
    sealed class Viewer(Scene scene) : IWebPageHost
    {
        public Scene Scene => scene;
        public Bitmap? Picture { get; private set; }
        /// <summary>
        /// Collects the different heights, so a single squeezed picture among many stays on record.
        /// </summary>
        public HashSet<int> Heights { get; } = [];
        public bool Loaded { get; private set; }

        public void OnPicture(byte[] png)
        {
            Picture = Bitmap.Read(png);
            Heights.Add(Picture.Height);
        }

        public void OnLoaded(string address) => Loaded = true;
        public void OnMessage(string message) { }
        public void OnLoadError(string error) { }
        public void OnCopied(string text) { }
        public void OnLost(string reason) { }
    }

    [Fact]
    public void However_slow_the_frames_the_last_picture_is_the_page_as_it_is()
    {
        Start();
        var (viewer, web) = (new Viewer(Scene), new WebUser(Headless));
        using var page = new Chromium().Open(new(PathOf("Browser"), static _ => true), viewer);
        page.Resize(300, 200);
        page.SendsPictures = true;
        page.Load("https://own.invalid/", """
            <script>
              let left = 0;
              const draw = () => {
                document.documentElement.style.background = `rgb(${left * 4} 0 0)`;
                if (left-- > 0) requestAnimationFrame(draw);
              };
            </script>
            """);
        web.Await(() => viewer.Loaded, "the page");
        using var pause = new ManualResetEventSlim();
        for (int round = 1; round <= 2; round++)
        {
            // Red starts at 30 * 4 = 120 and falls by 4 a frame to 0. A first byte other than 0 in
            // the last picture would mean that the end of the drawing was missed.
            page.Evaluate("left = 30; draw()");
            Headless.Run();
            pause.Wait(900);   // one long frame, in which the page draws all that it will
            web.Seconds(0.7f);
            Assert.Equal(0, viewer.Picture!.Rgba[0]);

            for (int frame = 0; frame < 10; frame++)
            {
                // Round 1 goes from 400 to 409 and round 2 from 500 to 509. The last picture must
                // have the last width, not one from on the way.
                page.Resize(300 + 100 * round + frame, 200);
                Headless.Run();
                pause.Wait(60);
            }
            web.Seconds(0.7f);
            Assert.Equal(309 + 100 * round, viewer.Picture.Width);

            page.Evaluate("left = 60; draw()");
            // Shrinks the page while it is still drawing. The height stays at 200 throughout, so
            // another height in the set would betray a scaled picture.
            for (int width = 400; width >= 150; width -= 10)
            {
                page.Resize(width, 200);
                Headless.Run();
                pause.Wait(16);
            }
            web.Seconds(0.7f);
            Assert.Equal([200], viewer.Heights);   // none was squeezed on the way
        }
    }
}
