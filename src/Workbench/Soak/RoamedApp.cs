/*
 * Builds one run of the program around a recording browser, an in-memory network and a virtual
 * robot, and steps it together with a rival that comes and goes. The constructor starts the
 * application before it sets up network, robot and graphics, which belong to the started program.
 * Frames then run through Step: the rival first, the own scene next, the milestones last. The
 * clock comes from the caller and random choices from the seed, so that a run can be repeated.
 * Dispose ends the rival before the scene.
 */
using Engine;
using Newtonsoft.Json;
using Wheelhouse.Accounts;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>The program from one start to its end. It opens no port, browser or dialog, and writes into one folder only.</summary>
sealed class RoamedApp : IDisposable
{
    const string Email = "milena@example.org", Password = "Lighthouse7";

    /// <summary>Every frame is drawn, but few on a real card.</summary>
    const int FramesPerPicture = 300;

    readonly string folder;
    readonly SteppedClock clock;
    readonly Journal journal;
    readonly Application application;
    readonly MemoryNetwork network;
    readonly MilestoneWatch milestones;
    readonly SparingGraphics graphics;
    AccountService accounts = null!;
    Rival? rival;

    public RoamedApp(string folder, SteppedClock clock, int seed, Journal journal, IGraphics? card)
    {
        (this.folder, this.clock, this.journal) = (folder, clock, journal);
        var random = new Random(seed);
        string data = Directory.CreateDirectory(Path.Combine(folder, "data")).FullName;
        string configuration = Path.Combine(data, "configuration.json"), layout = random.Pick("PCNew", "PC", "MobileNew", "Mobile");
        // Written only when missing, so a later start in the same folder keeps the layout that the
        // first one drew.
        if (!File.Exists(configuration))
            Files.Replace(configuration, JsonConvert.SerializeObject(new { ConnectionLayout = layout, VirtualClaw = random.OneIn(4) }));
        var wiring = ToolWiring.In(data) with
        {
            Intercept = services =>
            {
                // Kept for RightText, which reads the last captcha from it; the services go on
                // unchanged.
                accounts = services.Get<AccountService>();
                return services;
            },
        };
        var platform = new Platform { Fonts = Program.Fonts, Window = Window, Browser = Browser, Clock = clock, Random = random };
        application = wiring.Start(platform with { Report = static _ => { } }, journal.OnWritten);
        network = new(clock, seed) { Delay = (0, 0.05), Loss = 0.02 };
        Outside.Current.Rooms = network.Add();
        Outside.Current.IsOnline = () => IsOnline;
        Robot = Steps.Robot;
        string shared = Robot.Machine.Pictures = Robot.Machine.Documents = Directory.CreateDirectory(Path.Combine(data, "Shared")).FullName;
        // Sorted, because a directory listing has no fixed order and the same seed could otherwise
        // meet other files.
        Robot.Machine.ChooseFiles = () => [.. Directory.GetFiles(shared, "*.dsp").Order(StringComparer.Ordinal).Take(2)];
        Scene.Graphics = graphics = new(card ?? new Sketch());
        Use = new(Scene, clock, Step);
        milestones = new(journal);
    }

    public Scene Scene => application.Scene;
    public Headless Use { get; }
    public VirtualDevice Robot { get; }
    public TestWindow Window { get; } = new() { FrameRate = 60 };
    public RecordingBrowser Browser { get; } = new();
    public bool IsOnline { get; set; } = true;

    /// <summary>What a field of the sign-in pages asks for; null for other fields.</summary>
    public string? RightText(InputField field) => field.Node.Name switch
    {
        var name when name.Contains("Mail") => Email,
        var name when name.Contains("PasswordInputField") => Password,
        var name when name.Contains("CodeImage") => accounts.LastCaptcha,
        var name when name.Contains("Name") => "Milena",
        _ => null,
    };

    public void Dispose()
    {
        rival?.Dispose();
        Scene.WaitForWork();
        Scene.Close();
        Scene.WaitForWork();
    }

    void Step()
    {
        if (Scene.Frame % 60 == 0) KeepCompany();
        rival?.Scene.WaitForWork();
        rival?.Step();
        bool playsRival = Scene.Frame % 10 == 0 && rival?.PlaysAgainstUser == true;
        graphics.Draws = Scene.Frame % FramesPerPicture == 0;
        Scene.Step(graphics);
        // Scene.Step has moved Frame on by one, so this matches the sample above: 20 there, 21
        // here. Changing one test alone would leave playsRival false at each look.
        if (Scene.Frame % 10 == 1) milestones.Look(playsRival);
    }

    /// <summary>The rival is there while the user is in the battle module; now and then its machine dies, and another comes.</summary>
    void KeepCompany()
    {
        // The rival is another application in this process, so this one is entered before the
        // static lookup.
        application.Enter();
        bool wanted = SystemManager.FindSystem<SystemBattle>() is not null;
        // With a check every 60 frames, one chance in 400 means a switch-off about every 24,000
        // frames. A new rival comes at a later check, not in this one.
        if (rival is not null && (!wanted || Scene.Random.OneIn(400)))
        {
            journal.Step("the rival is switched off");
            rival.Dispose();
            rival = null;
        }
        else if (rival is null && wanted)
        {
            rival = new(Path.Combine(folder, "rival"), clock, network, Scene.Random.Next(), journal);
        }
    }
}
