/*
 * Turns the words sent to the robot into acts, by a table from key to delegate that the
 * constructor fills. Do looks a key up and runs its entry with the payload: many entries call the
 * Driver, which a Lazy creates at first use, while the camera's entries set the zoom, write keys
 * or run tasks on the scene. The video task is kept in a field, so that a later word can stop it.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>What the robot does at a word. Words that stream, such as the sticks', come here in each frame, as numbers.</summary>
sealed class Deeds
{
    delegate void Deed(Payload payload);

    readonly KeyStore keys;
    readonly Dictionary<ZylKeys, Deed> deeds;
    readonly Lazy<Driver> driver;
    FrameTask? recording;

    public Deeds(Scene scene, KeyStore keys, World world)
    {
        this.keys = keys;
        // Reading world.Robot is put off until Driver is first asked for. The table's entries ask
        // for it when they run, so filling the table creates nothing.
        driver = new(() => new(world.Robot, keys));
        deeds = new()
        {
            [ZylMainControllerVirtualStick] = payload => Driver.Steer(payload.Number ?? 0),
            [ZylMainControllerChassisSpeedMode] = payload => Driver.Drive(payload.Number ?? 0),
            [ZylMainControllerChassisFollowMode] = payload => Driver.Drive(payload.Number ?? 0),
            [ZylGimbalResetPosition] = _ => Driver.Return(),
            [ZylGimbalSpeedRotation] = payload => Driver.Turn(payload.Read<ZylGimbalSpeedRotationParamValue>()),
            [ZylGimbalAngleIncrementRotation] = payload => Driver.Turn(payload.Read<ZylGimbalAngleRotationParamValue>()),
            [ZylGimbalAngleFrontYawRotation] = payload => Driver.TurnYaw(payload.Read<ZylGimbalAngleRotationParamValue>()),
            [ZylGimbalAngleFrontPitchRotation] = payload => Driver.TurnPitch(payload.Read<ZylGimbalAngleRotationParamValue>()),
            [ZylVyrmekWaterGunWaterGunFire] = payload => Driver.Fire(payload.Number ?? 0),
            [ZylVyrmekWaterGunWaterGunFireWithTimes] = payload => Driver.Fire(payload.Read<ZylLongParamValue>().value),
            [ZylVyrmekSystemGameColorConfig] = payload => Driver.Shine(payload.Read<ZylGameColorConfigParamValue>()),
            [ZylVyrmekSystemLEDColor] = payload => Driver.Shine(payload.Read<ZylLEDColorParamValue>()),
            [ZylVyrmekSystemGameConfigList] = payload => Driver.Judge(payload.Read<ZylListParamValue>().list),
            [ZylVyrmekSystemFunctionEnable] = payload => Driver.Switch(payload.Read<ZylFunctionEnableParamValue>().list),
            [ZylVyrmekSystemBarrelCoolDown] = _ => Driver.Barrel.CoolDown(),
            [ZylVyrmekSystemResetBarrelOverheat] = _ => Driver.Barrel.Reset(),
            [ZylVyrmekSystemGameStart] = _ => Driver.Heal(1),
            [ZylVyrmekSystemRevive] = payload => Driver.Heal(payload.Read<ZylLongParamValue>().value == (long)RobotState.Dead ? 0 : 1),
            [ZylVyrmekSystemKill] = _ => Driver.Heal(0),
            [ZylCameraDigitalZoomFactor] = payload => world.Zoom = payload.Read<ZylLongParamValue>().value,
            [ZylCameraDate] = _ => keys[ZylCameraIsTimeSynced] = KeyValues.Yes,
            [ZylCameraStartShootPhoto] = _ => scene.Tasks.Run(Shoot()),
            [ZylCameraStartRecordVideo] = _ =>
            {
                // A second start without a stop between would leave two tasks writing the same
                // seconds. The old one ends, and the new one counts from 0.
                recording?.Stop();
                recording = scene.Tasks.Run(Record());
            },
            [ZylCameraStopRecordVideo] = _ =>
            {
                recording?.Stop();
                // Record never writes No itself, so it is done here, even when nothing was
                // recording.
                keys[ZylCameraIsRecording] = KeyValues.No;
            },
        };
    }

    /// <summary>The robot in its arena is built at the first word that needs it.</summary>
    Driver Driver => driver.Value;

    /// <summary>
    /// A key without an entry is passed over in silence.
    /// </summary>
    public void Do(ZylKeys key, Payload payload)
    {
        if (deeds.TryGetValue(key, out var deed)) deed(payload);
    }

    /// <summary>A robot that nobody can reach must not go on moving.</summary>
    public void Halt()
    {
        // Asking for Driver here would create it merely to stop it.
        if (driver.IsValueCreated) Driver.Halt();
    }

    IEnumerator<Wait> Shoot()
    {
        keys[ZylCameraIsShootingPhoto] = KeyValues.Yes;
        yield return Wait.Seconds(0.5f);
        keys[ZylCameraIsShootingPhoto] = KeyValues.No;
    }

    /// <summary>
    /// Runs until its task is stopped, for the loop has no end of its own. The time is the number
    /// of passes, with a second's wait between them: the third pass writes {"value":2}.
    /// </summary>
    IEnumerator<Wait> Record()
    {
        keys[ZylCameraIsRecording] = KeyValues.Yes;
        for (int seconds = 0; ; seconds++)
        {
            keys[ZylCameraCurrentRecordingTimeInSeconds] = string.Create(CultureInfo.InvariantCulture, $$"""{"value":{{seconds}}}""");
            yield return Wait.Seconds(1);
        }
    }
}
