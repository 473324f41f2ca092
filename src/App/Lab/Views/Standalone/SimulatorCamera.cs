using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Views;

/// <summary>The simulator page's view of its robot: freely from above, without perspective, or from behind its gimbal.</summary>
sealed class SimulatorCamera(Camera mVirtualCamera, Node mCameraRoot)
{
    const float mStartCameraSize = 1.3f, minCamSize = 1.2f, maxCamSize = 4.6f, enlargeSpeed = 0.01f, TPVCameraSize = 78;
    const float rotateSpeed_X = 0.2f, rotateSpeed_Y = 0.2f, SteepestView = 20, FlattestView = 88, FollowSpeed = 2, lerpSpeed = 7;

    /// <summary>Without perspective the picture's lower edge may lie behind the camera.</summary>
    const float OverheadNear = -4, ChaseNear = 0.01f;

    static readonly Vector3 oldOffsetCarToCamera = new(0.25f, 3, -2.4f), TPVCamPosition = new(0, 3.6f, -2.9f);
    static readonly Quaternion TPVCamRotation = Node.Turned(23, 0);

    Vector3 offsetCarToCamera = oldOffsetCarToCamera;
    float size = mStartCameraSize;

    public bool IsTPV { get; private set; }

    Node Eye => mVirtualCamera.Node;

    public void Reset(Vector3 robot)
    {
        (offsetCarToCamera, size) = (oldOffsetCarToCamera, mStartCameraSize);
        ToOverhead();
        Eye.WorldPosition = robot + offsetCarToCamera;
        mVirtualCamera.LookAt(robot);
    }

    public void Follow(Vector3 robot, float seconds)
    {
        Eye.WorldPosition = Vector3.Lerp(Eye.WorldPosition, robot + offsetCarToCamera, FollowSpeed * seconds);
        mVirtualCamera.LookAt(robot);
    }

    /// <summary>By the pixels that a pointer has moved, right and up.</summary>
    public void Orbit(Vector3 robot, Vector2 moved)
    {
        var offset = Eye.WorldPosition - robot;
        var tilted = Vector3.Transform(offset, Turn(Eye.Right, -moved.Y, rotateSpeed_Y));
        if (float.RadiansToDegrees(MathF.Acos(Vector3.Normalize(tilted).Y)) is >= SteepestView and <= FlattestView) offset = tilted;
        offsetCarToCamera = Vector3.Transform(offset, Turn(Vector3.UnitY, moved.X, rotateSpeed_X));
        Eye.WorldPosition = robot + offsetCarToCamera;
        mVirtualCamera.LookAt(robot);
    }

    /// <summary>Positive pixels show more.</summary>
    public void Zoom(float pixels) =>
        mVirtualCamera.OrthographicSize = size = Math.Clamp(size + enlargeSpeed * pixels, minCamSize, maxCamSize);

    /// <summary>Glides to the other view.</summary>
    public IEnumerator<Wait> Change(Node robot)
    {
        if (IsTPV) ToOverhead();
        else
        {
            (IsTPV, mVirtualCamera.OrthographicSize, mVirtualCamera.FieldOfView, mVirtualCamera.Near) = (true, 0, TPVCameraSize, ChaseNear);
            Eye.SetParent(robot["Gimbal/Node"]);
        }
        const float part = lerpSpeed * Scene.FrameSeconds;
        for (float left = 1; left > 0.002f; left *= 1 - part)
        {
            if (IsTPV)
                (Eye.LocalPosition, Eye.Rotation) =
                    (Vector3.Lerp(Eye.LocalPosition, TPVCamPosition, part), Quaternion.Slerp(Eye.Rotation, TPVCamRotation, part));
            else Follow(robot.WorldPosition, part / FollowSpeed);
            yield return Wait.Frame;
        }
        Debuger.Log("camera change complete");
    }

    void ToOverhead()
    {
        Eye.SetParent(mCameraRoot);
        (IsTPV, mVirtualCamera.OrthographicSize, mVirtualCamera.Near, mVirtualCamera.Shift) = (false, size, OverheadNear, 0);
    }

    static Quaternion Turn(Vector3 axis, float pixels, float speed) =>
        Quaternion.CreateFromAxisAngle(axis, Math.Abs(pixels) < 1 ? 0 : float.DegreesToRadians(pixels * speed / 3));
}
