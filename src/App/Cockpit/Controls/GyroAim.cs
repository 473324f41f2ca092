using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Aims by turning a machine held in the hand. The gyroscope runs while the user wants that and a stick is there.</summary>
public sealed class GyroAim : Component
{
    readonly IMotionSensors? mSensors = Outside.Current.Motion;

    public bool IsGyro => UserSettings.Gyro.Value;

    public int GyroSensitivity => UserSettings.GyroSensitivity.Value;

    /// <summary>What the turn of this frame adds to the stick, to the right and up.</summary>
    public Vector2 Turned(float seconds) => IsGyro && Scene.Input.Focused && mSensors?.Rotation is { } rate
        ? new Vector2(Steady(rate.Y) * -1.4f, Steady(rate.X)) * (seconds * GyroSensitivity * 0.1f)
        : default;

    protected override void OnCreate()
    {
        Application.Current.Part<Users>().Count++;
        this.Watch(UserSettings.Gyro, IsGyroListener);
        IsGyroListener(IsGyro);
    }

    protected override void OnDestroy()
    {
        if (--Application.Current.Part<Users>().Count == 0) IsGyroListener(false);
    }

    void IsGyroListener(bool on) => mSensors?.Gyroscope = on;

    /// <summary>Rounds a turn to hundredths, so that a trembling hand holds still.</summary>
    static float Steady(float rate) => MathF.Truncate(rate * 100) / 100;

    sealed class Users
    {
        public int Count { get; set; }
    }
}
