using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>How each control device aims.</summary>
public sealed partial class RightJoystick
{
    /// <summary>Every finger aims, so that one that comes to fire takes nothing from the one that was there.</summary>
    class StateTouch : IState<RightJoystick>
    {
        /// <summary>The pixels a frame that deflect the stick fully, before the sensitivity.</summary>
        const float Swipe = 22;

        readonly List<(PointerEvent Finger, Vector2 mOldTouchPos)> fingers = [];

        public override void Enter()
        {
            Root.mPointerDownListener += Take;
            Root.mPointerUpListener += LetGo;
            Root.ResetCallback += fingers.Clear;
        }

        public override void Execute()
        {
            Vector2 swiped = default;
            for (int i = 0; i < fingers.Count; i++)
            {
                var finger = fingers[i].Finger;
                swiped += finger.Position - fingers[i].mOldTouchPos;
                fingers[i] = (finger, finger.Position);
            }
            var last = fingers.Count > 0 ? fingers[^1].Finger : null;
            Root.Deflect(swiped / Swipe * Root.Gain + Root.mGyro.Turned(Scene.FrameSeconds), last is not null, last);
        }

        public override void Exit()
        {
            Root.mPointerDownListener -= Take;
            Root.mPointerUpListener -= LetGo;
            Root.ResetCallback -= fingers.Clear;
        }

        void Take(PointerEvent finger) => fingers.Add((finger, finger.Position));

        void LetGo(PointerEvent finger) => fingers.RemoveAll(known => known.Finger == finger);
    }

    /// <summary>Beside the robot's own gamepad, fingers aim as they always do.</summary>
    sealed class StateGamePad : StateTouch;

    sealed class StateJoystick : IState<RightJoystick>
    {
        public override void Execute() => Root.Deflect(Root.Device.Pad.Aim * Root.Gain, worked: true);
    }

    sealed class StateKeyboardMouse : IState<RightJoystick>
    {
        /// <summary>How far an arrow key deflects the stick, before the sensitivity.</summary>
        const float ArrowKey = 0.6f;

        /// <summary>
        /// A mouse can be faster than the gimbal, which then makes up for it over the next frames: at most so many at full speed,
        /// a little over half a turn sideways and the gimbal's whole range up or down.
        /// </summary>
        static readonly Vector2 catchUp = new(40, 12);

        Vector2 behind;

        public override void Enter() => Root.ResetCallback += Forget;

        public override void Execute()
        {
            var (keys, gain) = (Root.Device.Keys, Root.Gain);
            var wanted = behind + keys.Mouse * gain;
            var turned = Within(wanted, Vector2.One);
            behind = keys.PointerHidden ? Within(wanted - turned, catchUp) : default;
            var way = turned + keys.Arrows * ArrowKey * gain;
            Root.Deflect(keys.PointerHidden ? way : default, way != default);
        }

        public override void Exit() => Root.ResetCallback -= Forget;

        void Forget() => behind = default;

        static Vector2 Within(Vector2 way, Vector2 limit) => Vector2.Clamp(way, -limit, limit);
    }
}
