using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>Somebody at a computer of the classroom. Static classes such as the stores belong to the pupil who was used last.</summary>
sealed partial class Pupil(Classroom room, string folder)
{
    Application? application;
    Headless use = null!;
    TestWindow window = null!;

    public Classroom Room => room;
    public MemoryMachine Machine { get; } = room.Network.Add();

    /// <summary>What draws the pictures.</summary>
    public FlatGraphics Graphics { get; } = new();

    /// <summary>What lies between the application and the local services. Set it before the start.</summary>
    public Func<LocalServices, HttpMessageHandler> Line { get; set; } = static services => services;

    /// <summary>Whether the program opens its real UDP ports for pairing. Set it before the start.</summary>
    public bool OpensPorts { get; set; }

    public Headless Use
    {
        get
        {
            application!.Enter();
            return use;
        }
    }

    public VirtualDevice Robot => (VirtualDevice)application!.Part<Outside>().Device!;

    /// <summary>How many shots the robot has fired in this act.</summary>
    public int Shots { get; private set; }

    /// <summary>Starts the program on this computer's data folder.</summary>
    public void Start()
    {
        window = new();
        var platform = new Platform
        {
            Fonts = Program.Fonts,
            Window = window,
            Browser = new Chromium(),
            Clock = room.Clock,
            Random = new(room.Random.Next()),
            Report = error => room.Fail(error.ToString()),
        };
        var started = (ToolWiring.In(folder) with { Language = room.Language, Intercept = Line }).Start(platform, OnLogged);
        application = started;
        Outside.Current.Rooms = Machine;
        Outside.Current.OpensPorts = OpensPorts;
        Robot.Body.Shot += _ => Shots++;
        started.Scene.Resize(room.WindowSize.Width, room.WindowSize.Height);
        use = new(started.Scene, step: () =>
        {
            room.Step();
            started.Enter();
        });
    }

    /// <summary>Ends the program from the menu, with Escape and a yes.</summary>
    public void Quit()
    {
        Tap(Key.Escape);
        Click(Yes);
        Until(() => window.Closed);
        Stop();
    }

    public void WaitForWork() => application?.Scene.WaitForWork();

    public void Step() => application?.Scene.Step(Graphics);

    public void Stop()
    {
        application?.Scene.Close();
        WaitForWork();   // it may be writing into the folder
        application = null;
    }

    /// <summary>A missing template and a command that the virtual robot does nothing about are errors too.</summary>
    void OnLogged(LogType type, string message)
    {
        if (LogFaults.IsFault(type, message)) room.Fail($"{type} in the log: {message}");
    }
}
