using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Media.MediaLibraryEvent;

namespace Wheelhouse.Media;

/// <summary>A video in the pager, with its buttons and its seek bar. It has a player only while it is the page in the middle.</summary>
public sealed class VideoHandle : MediaPage
{
    /// <summary>How long the controls stay over a video that plays.</summary>
    const float IdleSeconds = 3;

    [At("VideoImage")] readonly VideoScreen screen = null!;
    [At("VideoImage/FG")] readonly Image cover = null!;
    [At("VideoImage/PlayButton")] readonly Node _playButton = null!;
    [At("VideoImage/PauseButton")] readonly Node _pauseButton = null!;
    [At("Bar")] readonly SlidingBar bar = null!;
    [At("Bar/Slider")] readonly SeekBar _slider = null!;
    [At("Bar/TotalTimeText")] readonly Text totalTime = null!;
    [At("Bar/CurrentTimeText")] readonly Text currentTime = null!;
    [At("Bar/Slider/Knob/DragTimeText")] readonly Node dragTime = null!;
    [At("Bar/Slider/Knob/DragTimeText/Text")] readonly Text dragTimeText = null!;
    bool isFullScreen, isDragged, hasFailed;
    int shownSecond;

    /// <summary>Whether the video plays. It counts as playing also while the knob is dragged, which only holds the player.</summary>
    public bool isPlaying { get; private set; }

    public SeekBar SeekBar => _slider;

    float totalVideoLength => Entry.videoLength;

    string HideClock => $"VideoHideKey{Node.Name}";

    public void LoadVideoFile(MediaEntity entry, bool fullScreen)
    {
        Entry = entry;
        isFullScreen = fullScreen;
        bar.Jump(away: fullScreen);
        totalTime.Value = MediaTexts.Length(totalVideoLength);
        _slider.Max = totalVideoLength;
        ReadPicture(entry.thumbnailPathAndName, read => cover.Bitmap = read.Error is null ? read.Result : null);
    }

    public override void Enter()
    {
        if (!hasFailed) screen.Open(Entry.filePathAndName);
    }

    public override void Leave()
    {
        screen.Close();
        hasFailed = false;
        Reset();
    }

    public override void ScrollCellReturn()
    {
        base.ScrollCellReturn();
        Leave();
        cover.Bitmap = null;
    }

    public void PlayOrPause()
    {
        if (isPlaying) Pause();
        else Play();
    }

    /// <summary>Plays the video. A file that has failed is tried again.</summary>
    public void Play()
    {
        screen.Open(Entry.filePathAndName);
        isPlaying = true;
        EventMachine.SendEvent(Event_DetailFullScreen, true);
    }

    public void Pause()
    {
        isPlaying = false;
        Apply();
    }

    public void Reset()
    {
        Pause();
        SetPercent(0);
    }

    /// <param name="fraction">Of the video's length, from 0 to 1.</param>
    public void SetPercent(float fraction) => Seek(totalVideoLength * fraction);

    public void UpdateTimeUI(float seconds)
    {
        if ((int)seconds == shownSecond) return;
        shownSecond = (int)seconds;
        currentTime.Value = dragTimeText.Value = MediaTexts.Length(shownSecond);
    }

    protected override void OnCreate()
    {
        this.Bus(Event_DetailFullScreen, OnDetailFullScreen);
        screen.Opened += OnOpened;
        screen.Failed += OnFailed;
        _slider.Pressed += () => SetDragged(true);
        _slider.Released += () => SetDragged(false);
        _slider.Changed += Seek;
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (screen.Player is { Playing: true } player) ShowPosition((float)player.Position);
    }

    protected override void OnDestroy() => ClockMachine.It.DestroyClock(HideClock);

    /// <summary>The user may have been quicker than the player.</summary>
    void OnOpened(VideoReader player)
    {
        // The frame that is shown, how many there are, and how many a second
        foreach (double number in (double[])[player.Position * player.File.Rate, player.File.Seconds * player.File.Rate, player.File.Rate])
            Debuger.Log(FormattableString.Invariant($"prepareCompleted: {number:0.##}"));
        player.Ended += OnEnded;
        if (_slider.Value > 0) player.Seek(_slider.Value);
        Apply();
    }

    void OnEnded()
    {
        Reset();
        EventMachine.SendEvent(Event_DetailFullScreen, false);
    }

    void OnFailed(Exception error)
    {
        if (error is FileNotFoundException)
        {
            Debuger.LogError($"VideoHandle----->加载了一个不存在的视频文件:{Entry.filePathAndName}");
            Debuger.LogError($"文件丢失或已损坏 file:{Entry.filePathAndName}");
        }
        else
        {
            Debuger.LogError($"VideoHandle----->catch exception:{error.Message}");
        }
        hasFailed = true;
        Fail("media_library_toast_video_failed");
        OnEnded();
    }

    void Seek(float seconds)
    {
        screen.Player?.Seek(seconds);
        ShowPosition(seconds);
    }

    void ShowPosition(float seconds)
    {
        _slider.SetSilently(seconds);
        UpdateTimeUI(_slider.Value);
    }

    void SetDragged(bool on)
    {
        isDragged = dragTime.Active = on;
        Apply();
    }

    void OnDetailFullScreen(bool on)
    {
        isFullScreen = on;
        bar.Slide(away: on);
        Apply();
    }

    /// <summary>Player, buttons and the clock that hides them follow from what the user has done.</summary>
    void Apply()
    {
        bool runs = isPlaying && !isDragged;
        screen.Player?.Playing = runs;
        _playButton.Active = !isPlaying && !isDragged;
        _pauseButton.Active = runs && !isFullScreen;
        ClockMachine.It.DestroyClock(HideClock);
        if (_pauseButton.Active)
            ClockMachine.It.CreateClock(HideClock, IdleSeconds, static () => EventMachine.SendEvent(Event_DetailFullScreen, true));
    }
}
