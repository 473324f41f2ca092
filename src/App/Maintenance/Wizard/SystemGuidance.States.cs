using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Maintenance.GuidanceEventID;

namespace Wheelhouse.Maintenance;

/// <summary>What the wizard does in each of its states.</summary>
public sealed partial class SystemGuidance
{
    static void Remember(state step) => StatisticManager.Set(StatisticType.GuidanceStep, (int)step);

    /// <summary>Whether the robot's own gamepad may drive it.</summary>
    static void AllowGamepad(bool allowed) =>
        ControllerFactory.Current.SendFunctionEnable(ZylQxEnableFunctionType.OffControlFunction, allowed);

    sealed class Resting : State<SystemGuidance>
    {
        public override void Enter(SystemGuidance owner) => owner.mSteps.Clear();

        public override void Exit(SystemGuidance owner) => EventMachine.SendEvent(EventID_GuidanceStartStep, GuidancePage.Connect);
    }

    /// <summary>
    /// Once the robot has been connected for some seconds on end, this leads to the motors if the robot has missed one of them.
    /// Else the wizard is over. Meanwhile a spinner covers the page, until the robot stays away.
    /// </summary>
    sealed class WaitingForRobot : State<SystemGuidance>
    {
        const float Seconds = 5, SecondsAway = 1;

        IControl mController = null!;
        float mClock, mAway;

        public override void Enter(SystemGuidance owner)
        {
            mController = ControllerFactory.Current;
            mClock = Seconds;
            mAway = SecondsAway;
            Remember(state.start);
            AllowGamepad(false);
            EventMachine.SendEvent(CommonEventID.Event_TryShowQuestionnairePanel);
        }

        public override void Execute(SystemGuidance owner)
        {
            if (!mController.IsConnect)
            {
                mClock = Seconds;
                if (mAway < SecondsAway && (mAway += Scene.FrameSeconds) >= SecondsAway) Waitting.CloseWitting();
            }
            else
            {
                if (mAway >= SecondsAway) Waitting.ShowWaitting(Languages.GetTextByKey("guidance_waiting_info1"));
                mAway = 0;
                if (mClock <= 0) owner.ChangeState(owner.LacksMotor ? state.MotorAddress : state.end);
                mClock -= Scene.FrameSeconds;
            }
        }

        public override void Exit(SystemGuidance owner) => Waitting.CloseWitting();
    }

    /// <summary>Shows its page, and leads on when the work of its name has succeeded.</summary>
    sealed class SetupStep(state step, int page, state? next) : State<SystemGuidance>
    {
        readonly string key = step.ToString();

        public override void Enter(SystemGuidance owner)
        {
            Remember(step);
            EventMachine.SendEvent(EventID_GuidanceStartStep, page);
        }

        public override void Execute(SystemGuidance owner)
        {
            if (next is { } following && owner.mSteps.GetValueOrDefault(key) == StepState.success) owner.ChangeState(following);
        }
    }

    sealed class Ending : State<SystemGuidance>
    {
        public override void Enter(SystemGuidance owner) => owner.ChangeState(state.none);

        public override void Exit(SystemGuidance owner)
        {
            if (GlobeValue.IsInGuidanceState) EventMachine.SendEvent(CommonEventID.Event_Logic_Guidance, false);
            if (UIViewRoot.ViewIsExist(ModuleType.MT_Guidance)) CommonEvents.CloseView(ModuleType.MT_Guidance);
            AllowGamepad(true);
        }
    }
}
