/*
 * Connects the page with the robot for as long as the game can be played. Enter opens the driving
 * scope, subscribes to requests, reports and settings, and then treats the present link like a new
 * one. From there the work is done in handlers, which turn bus events into controller calls. Exit
 * closes the page, drops the subscriptions and puts the robot into a secured condition, at once or
 * when it links again.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Play.SPEventID;

namespace Wheelhouse.Play;

public partial class SystemSinglePlayer
{
    /// <summary>The robot can be driven: the page's requests and changed settings reach it, and its reports reach the page.</summary>
    sealed class StatePlay : IState<SystemSinglePlayer>
    {
        Subscriptions mSubscriptions = null!;
        DriveScope mDriving = null!;
        bool mIsFire;

        IControl Control => Root.mController;

        public override void Enter()
        {
            mSubscriptions = new(Control);
            Control.ControlLock = Control.GunLock = true;   // as they are left
            mDriving = new(Control, locked: false);
            EventMachine.SendEvent(Event_StatePlay);
            TakeRequests();
            new RobotReports(mSubscriptions).Begin();
            mSubscriptions.Robot(ZylVyrmekSystemConnection, OnConnection);
            FollowSettings();
            Control.SendDetectionEnable(ZylDetectionType.Off);
            // Run by hand for a robot that is linked already; without a link it does nothing, and
            // the subscription above handles a later one.
            OnConnection(Control.IsConnect);
        }

        /// <summary>Leaves everything as it was, whichever way the module ends.</summary>
        public override void Exit()
        {
            ClosePage();   // first, because the robot has to hear of the rules that a game puts back
            // Ends requests, reports and followed settings together, so that no handler uses the
            // driving scope after it is disposed below.
            mSubscriptions.Dispose();
            VisionFollow.Close();
            mDriving.Dispose();
            Control.SendCurrState(ZylAppPage.Main, ZylAppScene.Normal);
            Secure();
            // Registered with the controller itself, because mSubscriptions is disposed by now and
            // this has to outlast the state.
            if (!Control.IsConnect) Control.AddListener(ZylVyrmekSystemConnection, OnReturn);
        }

        /// <summary>
        /// Used on leaving and again when a lost robot returns, so it must not depend on anything
        /// that Exit has disposed.
        /// </summary>
        void Secure()
        {
            Control.SendSystemSafeMode(ZylSystemSafeMode.ShootForbidden);
            Control.SendCameraDigitalZoom(CameraZoom.Whole, isSmooth: false);
            Control.SendDetectionEnable(ZylDetectionType.Off);
        }

        /// <summary>A robot that was lost has yet to hear that nobody plays with it any more.</summary>
        void OnReturn(bool connected)
        {
            if (!connected) return;
            // Removes itself first, so the robot is secured once and later links are left alone.
            Control.RemoveListener(ZylVyrmekSystemConnection, OnReturn);
            Secure();
        }

        /// <summary>
        /// Brings a robot into the game whenever it links, also in the middle of play: whole
        /// picture, shooting allowed, rules and game page, then revived. Losing the link needs
        /// nothing here.
        /// </summary>
        void OnConnection(bool connected)
        {
            if (!connected) return;
            // The page ends its zoom with the link, too late to be heard
            Control.SendCameraDigitalZoom(CameraZoom.Whole, isSmooth: false);
            Control.SendSystemSafeMode(ZylSystemSafeMode.ShootNoRestriction);
            Root.StartGame();
            Control.SetRobotState(RobotState.Revive);
        }

        /// <summary>
        /// Everything is registered through mSubscriptions, so Exit needs no list of its own. A
        /// request added here must go the same way, or it would still reach the robot after the
        /// game.
        /// </summary>
        void TakeRequests()
        {
            mSubscriptions.Bus(Event_UIControl, OnControl);
            mSubscriptions.Bus(Event_UIEnd, () => Root.ChangeState(State.End));
            // Pause and safety go through the driving scope, not straight to the controller, so
            // they end with it.
            mSubscriptions.Bus(Event_UI2Pause, (bool paused) => mDriving.ControlLock = paused);
            mSubscriptions.Bus(Event_UI2ManualSafety, (bool safe) => mDriving.GunLock = safe);
            mSubscriptions.Bus(Event_RobotRevied, () => Control.SetRobotState(RobotState.ReviveWithWudi));
            mSubscriptions.Bus(Event_UI2RobotCameraDigitalZoom, (int percent) => Control.SendCameraDigitalZoom(percent, isSmooth: true));
            // Without a virtual camera the request has no effect.
            mSubscriptions.Bus(Event_UI2RobotCameraMode, static (int mode) => VirtualCamera.Instance?.Mode = (CameraMode)mode);
            mSubscriptions.Bus(Event_UI2RobotControlClaw, (float grip, float lift) => Control.SendControlClaw(grip, lift));
            mSubscriptions.Bus(Event_UIVisionDistance, (float distance) => Control.SendVisionTrackingDistance(distance));
            mSubscriptions.Bus(Event_UI2AutoFollow, static (bool open) =>
            {
                if (open) VisionFollow.Open();
                else VisionFollow.Close();
            });
            // The answer is handed to the controller for starting and stopping alike, and may be
            // null.
            mSubscriptions.Bus(Event_UI2RobotCustomSkill, (bool start, Action<bool>? answer) =>
            {
                if (start) Control.SendCustomSkill(answer);
                else Control.StopCustomSkill(answer);
            });
        }

        void OnControl(bool fire)
        {
            mIsFire = fire;
            Control.SendFire(mIsFire ? 1 : 0);
        }

        void FollowSettings()
        {
            // Applies the stored mode at once; the subscription below serves later changes.
            OnControlGimbalTypeChange(UserSettings.Controller.Value);
            mSubscriptions.Value(UserSettings.Controller, OnControlGimbalTypeChange);
            mSubscriptions.Value(GameRules.Alone.Gun, OnControlGunype);
            mSubscriptions.Value(GameRules.Alone.BloodCalcEnable, OnBloodEnable);
            mSubscriptions.Value(GameRules.Alone.OverheatIncrease, OnOverheatIncrease);
            mSubscriptions.Value(UserSettings.RobotColor, OnLightColorChange);
            mSubscriptions.Value(UserSettings.AssistedDriving, OnAssistedDrivingEnable);
        }

        void OnControlGimbalTypeChange(ControllerType mode) => Control.GimbalControlMode = (int)mode;

        /// <summary>
        /// The new gun itself is not read here: it is in the rules table, which StartGame sends.
        /// The game page has to follow, as the robot takes up its gun when it hears of a game. A
        /// changed heat sends the rules alone.
        /// </summary>
        void OnControlGunype(ZylGunType gun) => Root.StartGame();

        /// <summary>
        /// Sent as 1 or 0 because the page compares the number with 1.
        /// </summary>
        static void OnBloodEnable(bool enabled) => EventMachine.SendEvent(Event_BloodEnable, enabled ? 1 : 0);

        void OnOverheatIncrease(int heat)
        {
            Debuger.Log("OverheatIncrease");
            Root.SendRules();
        }

        /// <summary>A file of settings that is read late may hold any text.</summary>
        void OnLightColorChange(string color)
        {
            // The parsed colour is thrown away; parsing merely keeps unreadable text from reaching
            // the conversion.
            if (Color.TryParse(color, out _)) Control.SendRobotColor(MathHelpers.String2Color(color));
        }

        static void OnAssistedDrivingEnable(bool enabled)
        {
            Debuger.Log("OnAssistedDrivingEnable");
            EventMachine.SendEvent(Event_AssistedDrivingEnable, enabled);
        }
    }
}
