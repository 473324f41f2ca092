using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The user's programs on the robot.</summary>
public sealed class ProgramsModule : RobotModule
{
    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylVyrmekSystemScratchCallback, ZylVyrmekSystemScratchExecuteState, ZylVyrmekSystemScratchErrorInfo,
            ZylVyrmekSystemScratchOutputInfo);
        Keep(ZylVyrmekSystemUninstallScratchSkill, ZylVyrmekSystemUploadScratch);
        // The application only confirms which of its sensors the robot has asked for
        Keep(ZylVyrmekSystemEnableAcceleratorSubscribe, ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe,
            ZylVyrmekSystemEnableGyroRotationRateSubscribe);
    }
}
