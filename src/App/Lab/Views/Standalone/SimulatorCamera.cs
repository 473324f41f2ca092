using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Views;

/// <summary>The simulator page's view of its robot: freely from above, without perspective, or from behind its gimbal.</summary>
sealed class SimulatorCamera
{
    const float mStartCameraSize = 1.3f, minCamSize = 1.2f, maxCamSize = 4.6f, enlargeSpeed = 0.01f, TPVCameraSize = 78;
    const float rotateSpeed_X = 0.2f, rotateSpeed_Y = 0.2f, SteepestView = 20, FlattestView = 88, FollowSpeed = 2, lerpSpeed = 7;

    /// <summary>A change of view has ended when the camera is this close to its goal.</summary>
    const float CloseDegrees = 0.001f, CloseMetres = 0.01f;

    /// <summary>Where the picture begins. Without perspective its lower edge may lie behind the camera.</summary>
    const float StartNear = -4, ResetNear = -100, ChangeNear = 0.01f;

    static readonly Vector3 oldOffsetCarToCamera = new(0.25f, 3, -2.4f), TPVCamPosition = new(0, 3.6f, -2.9f);
    static readonly Quaternion TPVCamRotation = Node.Turned(23, 0);

    readonly Camera mVirtualCamera;
    readonly Node mCameraRoot;
    readonly Vector3 mStartCameraPosition;
    readonly Quaternion mStartCameraRotate;
    Vector3 mOffsetCarToCamera = oldOffsetCarToCamera;
    bool mIsCameraRotate;

    // The overhead view, kept while the camera is behind the robot
    Quaternion mOriginQuaternion;
    Vector3 mOriginOffset;
    float mOriginSize;

    public SimulatorCamera(Camera camera, Node robot)
    {
        mVirtualCamera = camera;
        mCameraRoot = robot.Parent!;
        camera.Shift = 0;
        ToOverhead(mStartCameraSize, StartNear);
        mStartCameraPosition = robot.WorldPosition + oldOffsetCarToCamera;
        Eye.WorldPosition = mStartCameraPosition;
        camera.LookAt(robot.WorldPosition);
        mStartCameraRotate = Eye.Rotation;
    }

    public bool IsTPV { get; private set; }

    Node Eye => mVirtualCamera.Node;

    public void Reset()
    {
        if (IsTPV) ToOverhead(mStartCameraSize, ResetNear);
        mOffsetCarToCamera = oldOffsetCarToCamera;
        mVirtualCamera.OrthographicSize = mStartCameraSize;
        Eye.WorldPosition = mStartCameraPosition;
        Eye.Rotation = mStartCameraRotate;
    }

    /// <summary>Keeps up with the robot, except while the user turns the view.</summary>
    public void Follow(Vector3 robot, float seconds)
    {
        mVirtualCamera.LookAt(robot);
        if (!mIsCameraRotate) Eye.WorldPosition = Vector3.Lerp(Eye.WorldPosition, robot + mOffsetCarToCamera, FollowSpeed * seconds);
        mIsCameraRotate = false;
    }

    /// <summary>Turns the view by the pixels that a pointer has moved, right and up.</summary>
    public void Orbit(Node robot, Vector2 moved)
    {
        var offset = Eye.WorldPosition - robot.WorldPosition;
        var tilted = Vector3.Transform(offset, Turn(Eye.Right, -moved.Y, rotateSpeed_Y));
        float fromAbove = float.RadiansToDegrees(MathF.Acos(Vector3.Dot(Vector3.Normalize(tilted), robot.Up)));
        if (fromAbove is >= SteepestView and <= FlattestView) offset = tilted;
        mOffsetCarToCamera = Vector3.Transform(offset, Turn(robot.Up, moved.X, rotateSpeed_X));
        mIsCameraRotate = true;
        Eye.WorldPosition = robot.WorldPosition + mOffsetCarToCamera;
        mVirtualCamera.LookAt(robot.WorldPosition);
    }

    /// <summary>Shows more for positive pixels, less for negative ones.</summary>
    public void Zoom(float pixels) =>
        mVirtualCamera.OrthographicSize = Math.Clamp(mVirtualCamera.OrthographicSize + enlargeSpeed * pixels, minCamSize, maxCamSize);

    /// <summary>Glides to the other view.</summary>
    public IEnumerator<Wait> Change(Node robot)
    {
        if (IsTPV) ToOverhead(mOriginSize, ChangeNear);
        else ToChase(robot);
        while (Glide(robot)) yield return Wait.Frame;
        Debuger.Log("camera change complete");
    }

    void ToChase(Node robot)
    {
        mOriginQuaternion = Eye.Rotation;
        mOriginOffset = Eye.WorldPosition - robot.WorldPosition;
        mOriginSize = mVirtualCamera.OrthographicSize;
        IsTPV = true;
        mVirtualCamera.OrthographicSize = 0;
        mVirtualCamera.FieldOfView = TPVCameraSize;
        mVirtualCamera.Near = ChangeNear;
        Eye.SetParent(robot["Gimbal/Node"]);
    }

    void ToOverhead(float size, float near)
    {
        Eye.SetParent(mCameraRoot);
        IsTPV = false;
        mVirtualCamera.OrthographicSize = size;
        mVirtualCamera.Near = near;
    }

    /// <summary>One frame of a change. False once the camera has arrived.</summary>
    bool Glide(Node robot)
    {
        const float part = lerpSpeed * Scene.FrameSeconds;
        var goal = IsTPV ? TPVCamRotation : mOriginQuaternion;
        Eye.Rotation = Quaternion.Slerp(Eye.Rotation, goal, part);
        // On the way back only the turn takes time: the place is reached within a frame
        if (IsTPV) Eye.LocalPosition = Vector3.Lerp(Eye.LocalPosition, TPVCamPosition, part);
        else Eye.WorldPosition = robot.WorldPosition + mOriginOffset;
        return DegreesBetween(Eye.Rotation, goal) > CloseDegrees
            || IsTPV && Vector3.Distance(Eye.LocalPosition, TPVCamPosition) > CloseMetres;
    }

    /// <summary>The angle between two turns. It is exact for small ones, where an arc cosine is not.</summary>
    static float DegreesBetween(Quaternion a, Quaternion b) => float.RadiansToDegrees(2 * Math.Min((a - b).Length(), (a + b).Length()));

    static Quaternion Turn(Vector3 axis, float pixels, float speed)
    {
        float degrees = Math.Abs(pixels) < 1 ? 0 : pixels * speed;
        return Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(float.Lerp(degrees / 3, degrees, Scene.FrameSeconds * speed)));
    }
}
