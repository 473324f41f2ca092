/*
 * Runs a calibration as timed steps in a scene task, and work holds the current one, which any new
 * step replaces. A chassis run warms up, measures the side that is down and asks HandsModule to
 * lay the next; the Laid event then reaches OnLaid, which starts the next measurement. The loop
 * ends once flags holds all five sides. A gimbal run only counts up and pushes a result.
 */
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.IMUCalibrationCurrSide;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Calibrates the chassis' motion sensor on five sides, and the gimbal.</summary>
public sealed class CalibrationModule : RobotModule
{
    /// <summary>
    /// AllSides is the sum of the flags in sides: 16 + 1 + 8 + 2 + 4 = 31.
    /// </summary>
    const int WarmedUp = 94, AllSides = 31;
    const float WarmUpSeconds = 3, MeasureSeconds = 1.5f, TurnSeconds = 1.5f, GimbalSeconds = 4, ReportSeconds = 0.1f;

    /// <summary>The robot's sides in the order in which the hands lay it down, each with its bit in the flags of what is done.</summary>
    static readonly (IMUCalibrationCurrSide Side, int Flag)[] sides = [(HORIZONTAL, 16), (FRONT, 1), (LEFT, 8), (BACK, 2), (RIGHT, 4)];

    /// <summary>
    /// A laid side starts a measurement only in Measuring. Measured lasts until the next start or
    /// stop.
    /// </summary>
    enum Phase { Idle, WarmingUp, Measuring, Measured }

    Phase phase;
    IMUCalibrationCurrSide side = HORIZONTAL;
    int flags;
    FrameTask? work;

    HandsModule Hands => Get<HandsModule>();

    internal override void OnCreate()
    {
        Keys[ZylVyrmekMainControllerIMUCalibrationCurrSide] = """{"curr_side":1}""";
        Keys.DeclareMoments(ZylGimbalCalibrationStatus, ZylVyrmekMainControllerIMUCalibrationFinishFlag);
        On(ZylVyrmekMainControllerStartIMUCalibration, () => Begin(CalibrateChassis()));
        On(ZylVyrmekMainControllerStopIMUCalibration, Stop);
        On(ZylGimbalAutoCalibrate, () => Begin(CalibrateGimbal()));
        On(ZylGimbalCalibration, () => Begin(CalibrateGimbal()));
        Hands.Laid += OnLaid;
    }

    internal override void OnLink(bool up) => Stop();

    void Begin(IEnumerator<Wait> steps)
    {
        work?.Stop();
        work = Scene.Tasks.Run(steps);
    }

    void Stop()
    {
        work?.Stop();
        if (phase == Phase.Idle) return;
        // After Measured the verdict stays readable; only an unfinished run goes back to WAIT.
        if (phase != Phase.Measured) SetState(IMUCalibrationStatus.WAIT);
        // Must come before OnLaid, which would otherwise begin a new measurement. Finish raises no
        // Laid event, so the side is reported from here.
        phase = Phase.Idle;
        Hands.Finish();
        OnLaid(HORIZONTAL);
    }

    void OnLaid(IMUCalibrationCurrSide down)
    {
        side = down;
        Keys.Set(ZylVyrmekMainControllerIMUCalibrationCurrSide, new ZylIMUCalibrateCurrSideParamValue { curr_side = side });
        // Begin drops a measurement still waiting, so a side counts only after 1.5 seconds without
        // another being laid.
        if (phase == Phase.Measuring) Begin(MeasureSide());
    }

    IEnumerator<Wait> CalibrateChassis()
    {
        phase = Phase.WarmingUp;
        flags = 0;
        SetState(IMUCalibrationStatus.IN_PROGRESS);
        foreach (var wait in Count(ZylVyrmekMainControllerIMUCalibrationProgress, WarmedUp, WarmUpSeconds)) yield return wait;
        phase = Phase.Measuring;
        Begin(MeasureSide());
    }

    IEnumerator<Wait> MeasureSide()
    {
        yield return Wait.Seconds(MeasureSeconds);
        flags |= Array.Find(sides, known => known.Side == side).Flag;
        Keys.Push(ZylVyrmekMainControllerIMUCalibrationFinishFlag, $$"""{"value":{{flags}}}""");
        var next = HORIZONTAL;
        if (flags != AllSides)
        {
            // The first side still missing: laid by the hands alone, flags grows 16, 17, 25, 27,
            // 31.
            next = Array.Find(sides, known => (flags & known.Flag) == 0).Side;
        }
        else
        {
            SetState(Fails(Mishap.Chassis) ? IMUCalibrationStatus.FAIL : IMUCalibrationStatus.FINISH);
            phase = Phase.Measured;
        }
        // After the last side this lays the robot on its wheels, and the phase Measured keeps that
        // from being measured again.
        Hands.Request(TurnSeconds, () => Hands.Lay(next));
    }

    IEnumerator<Wait> CalibrateGimbal()
    {
        foreach (var wait in Count(ZylGimbalCalibrationProgress, 100, GimbalSeconds)) yield return wait;
        var result = Fails(Mishap.Gimbal) ? GimbalCalibrationStatus.FAILED : GimbalCalibrationStatus.IDLE;
        Keys.Push(ZylGimbalCalibrationStatus, new ZylGimbalCalibrateStatusParamValue { status = result });
    }

    /// <summary>Reports a progress from 0 on, and its end once.</summary>
    IEnumerable<Wait> Count(ZylKeys progress, int end, float seconds)
    {
        int reports = (int)MathF.Round(seconds / ReportSeconds);
        for (int i = 0; i < reports; i++)
        {
            // Whole-number division: 94 over 30 reports gives 0, 3, 6 and so on up to 90; the end
            // itself follows the loop.
            Keys.Set(progress, end * i / reports);
            yield return Wait.Seconds(ReportSeconds);
        }
        Keys.Set(progress, end);
    }

    /// <summary>
    /// Asking uses up the ordered failure, so ask once per run.
    /// </summary>
    bool Fails(Mishap mishap) => Get<MishapsModule>().Take(mishap);

    void SetState(IMUCalibrationStatus status) =>
        Keys.Set(ZylVyrmekMainControllerIMUCalibrationState, new ZylIMUCalibrateStatusParamValue { status = status });
}
