using Engine;

namespace Wheelhouse.Workbench;

/// <summary>Takes a photo and a video, ends the program and starts it again: both play, and all else is as it was left.</summary>
sealed class KeepAct : Act
{
    /// <summary>What the camera saw for the photo, and at the two ends of the video.</summary>
    Color photo, videoStart, videoEnd;

    private protected override void Play(Classroom room)
    {
        var pupil = room.Add();
        PupilSteps.FirstStart(pupil);
        var (level, speed) = room.Pick(PupilSteps.SpeedLevels);
        int shots = room.Random.Next(2, 5);
        string code = $"robot.fire({shots})";

        pupil.InstallFirmware();
        pupil.OpenSettings("Control", $"MoveSpeedNode/TapToggle/{level}", "ViewSetting/Back");
        var lab = new LabUser(pupil);
        lab.TypePython(code);
        lab.CloseEditor();
        lab.MakeFirstProgramTheSkill();
        lab.Leave();
        Film(pupil);
        pupil.Quit();

        pupil.Start();
        pupil.Arrive("ViewMenu");
        pupil.Until(() => pupil.Use.Text("FirmVersion") == PupilSteps.NewFirmware);
        pupil.Check(pupil.FirmwareVersion() == PupilSteps.NewFirmware && !pupil.Sees("FirmwareUpgradeStateInfo/ImageBg"));
        Watch(pupil);
        lab = new(pupil);
        lab.ShowList("python");
        lab.Web.Click("@row");
        lab.Web.Find(".cm-line", code);
        lab.CloseEditor();
        lab.Leave();
        pupil.EnterCockpit(firstTime: false);
        pupil.CheckTopSpeed(speed);
        pupil.RunSkill();
        pupil.CheckNear(pupil.Shots, shots, 0);
    }

    /// <summary>The robot turns between the photo and the video, and during the video.</summary>
    void Film(Pupil pupil)
    {
        var screen = pupil.Graphics;
        pupil.EnterCockpit();
        pupil.Tap(Key.C);
        photo = screen.Camera;
        pupil.Hold(0.7f, Key.Right);
        pupil.Tap(Key.V);
        videoStart = screen.Camera;
        pupil.Hold(0.7f, Key.Right);
        pupil.Use.Seconds(1);
        videoEnd = screen.Camera;
        pupil.Tap(Key.V);
        pupil.Check(!FlatGraphics.AreAlike(photo, videoStart) && !FlatGraphics.AreAlike(videoStart, videoEnd));
        pupil.LeaveCockpit();
    }

    /// <summary>The library has the newest first.</summary>
    void Watch(Pupil pupil)
    {
        var screen = pupil.Graphics;
        pupil.Click("More/MediaLibrary");
        pupil.Arrive("ViewMediaLibrary");
        pupil.Tap(Key.Return);
        pupil.Until(() => screen.Shows(videoStart));
        pupil.Check(!screen.Shows(videoEnd));
        pupil.Click("Video0/VideoImage/PlayButton");
        pupil.Until(() => screen.Shows(videoEnd));
        pupil.Until(() => pupil.Sees("Video0/VideoImage/PlayButton"));
        pupil.Tap(Key.Right);
        pupil.Until(() => screen.Shows(photo) && !screen.Shows(videoStart));
        pupil.Tap(Key.Escape);
        pupil.Tap(Key.Escape);
        pupil.Arrive("ViewMenu");
    }
}
