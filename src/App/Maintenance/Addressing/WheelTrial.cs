/*
 * Runs one wheel by SendMotorTest messages and marks it ready when a countdown of one second runs
 * out. The task in mTestCountDown is what tells a run: a press sets it, and StopWheel clears it on
 * release, on disabling and at the end of the countdown. Wheel goes out with each message, so it
 * must be set before the first press.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>A button that runs one wheel while it is held, and is checked off after a second.</summary>
public sealed class WheelTrial : Component
{
    const float Seconds = 1;

    [At(".")] readonly Button mButton = null!;
    [At(".")] readonly States mStates = null!;
    [At("Rate")] readonly Arc mRate = null!;
    [At("Rate/Text")] readonly Text mTime = null!;

    FrameTask? mTestCountDown;

    /// <summary>The number of the wheel, from 1 to 4.</summary>
    public int Wheel { get; set; }

    public bool Runs => mTestCountDown is not null;

    public float Elapsed { get; private set; }

    public bool mIsWheelReady { get; private set; }

    public event Action? Changed;

    public void Reset()
    {
        mIsWheelReady = false;
        Show();
    }

    protected override void OnCreate()
    {
        mButton.Pressed += OnTestMotorButtonPress;
        mButton.Released += OnTestMotorButtonUp;
        // A key or a gamepad's button can't be held here, so it runs the whole second
        mButton.Click += () =>
        {
            if (Scene.Focus.Visible) OnTestMotorButtonPress();
        };
    }

    protected override void OnDisable() => StopWheel();

    void OnTestMotorButtonPress()
    {
        // A second press during a run neither restarts the countdown nor sends another start.
        if (Runs) return;
        EventMachine.SendEvent(MotorAddressEventID.SendMotorTest, Wheel, true);
        mTestCountDown = Run(CountDown());
        Show();
    }

    void OnTestMotorButtonUp()
    {
        StopWheel();
        Show();
    }

    IEnumerator<Wait> CountDown()
    {
        // Half a frame of tolerance absorbs rounding in the sum: at 60 frames a second the limit
        // is about 0.992, so the loop ends after 60 frames and not 61.
        for (Elapsed = 0; Elapsed < Seconds - Scene.FrameSeconds / 2; Elapsed += Scene.FrameSeconds)
        {
            mRate.Value = Elapsed / Seconds;
            mTime.Value = Elapsed.ToString("F1", CultureInfo.InvariantCulture) + "s";
            yield return Wait.Frame;
        }
        // Set before the stop, so that listeners to Changed already see the wheel as ready. An
        // early release stops the task before it gets here.
        mIsWheelReady = true;
        OnTestMotorButtonUp();
    }

    void StopWheel()
    {
        // A release after the countdown has ended finds null, so no second stop is sent.
        if (mTestCountDown is null) return;
        mTestCountDown.Stop();
        mTestCountDown = null;
        EventMachine.SendEvent(MotorAddressEventID.SendMotorTest, Wheel, false);
    }

    void Show()
    {
        mStates.Set("Test", Runs);
        mStates.Set("done", mIsWheelReady && !Runs);
        Changed?.Invoke();
    }
}
