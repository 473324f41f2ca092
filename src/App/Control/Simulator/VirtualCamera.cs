using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>
/// The place from which a simulated robot is seen: from inside, behind, the middle of the arena, or wherever the camera is.
/// </summary>
public enum CameraMode { FPV, TPV, Fix, None }

/// <summary>The camera of a simulated arena. It looks for a robot, then follows it. The page that shows it sets its screen.</summary>
public sealed class VirtualCamera : SceneSingleton<VirtualCamera>
{
    readonly EasedZoom mZoom = new();
    Node? mTarget;

    /// <summary>
    /// Whether the camera's angle counts across the picture's height. That shows more of the arena, and is used from behind the robot.
    /// </summary>
    bool mWideAngle;

    public Camera Camera { get; private set; } = null!;

    /// <summary>The node of the robot to follow; empty for any.</summary>
    public string SearchName { get; set; } = "";

    public CameraMode Mode
    {
        get;
        set
        {
            field = value;
            if (mTarget is not null) Apply();
        }
    }

    /// <summary>
    /// Whether the camera draws its picture. False gives the picture's memory back to the GPU; true has it drawn again from the next frame
    /// on.
    /// </summary>
    public bool IsRenderToTexture
    {
        set
        {
            Camera.Enabled = value;
            if (!value) Camera.ReleaseTarget();
        }
    }

    /// <param name="zoom">100 shows the whole picture.</param>
    public void Zoom(long zoom, bool isSmooth)
    {
        mZoom.mTargetZoom = zoom;
        if (!isSmooth) mZoom.Jump(zoom);
    }

    protected override void OnCreate()
    {
        Node.Tag = "VirtualCamera";
        Camera = WorldLight.AddCamera(Node);
    }

    protected override void OnStart() => Run(Search());

    IEnumerator<Wait> Search()
    {
        while (true)
        {
            foreach (var robot in Scene.All<VirtualRobot>())
            {
                if (SearchName != "" && robot.Node.Name != SearchName) continue;
                mTarget = robot.Node;
                Apply();
                yield break;
            }
            yield return Wait.Seconds(0.5f);
        }
    }

    protected override void OnLateUpdate(float seconds)
    {
        mZoom.Step();
        Camera.FieldOfView = mWideAngle ? RobotEye.Angle(mZoom.mCurrZoom) : RobotEye.Opening(mZoom.mCurrZoom);
        if (Mode == CameraMode.Fix && mTarget is { Destroyed: false }) Camera.LookAt(mTarget.WorldPosition);
    }

    void Apply()
    {
        if (Mode == CameraMode.None) return;
        var model = mTarget!.Get<RobotModel>()!;
        model.Inside = null;
        Camera.Shift = 0;
        mWideAngle = Mode == CameraMode.TPV;
        switch (Mode)
        {
            case CameraMode.FPV: RobotEye.Mount(Camera, model); break;
            case CameraMode.TPV:
                Hang(mTarget["Gimbal/Node"], new(0.83f, 3.6f, -2.9f));
                Node.Rotation = Node.Turned(23, 0);
                Camera.Shift = 0.14f;
                break;
            case CameraMode.Fix: Hang(mTarget.Parent!, new(0, 1.5f, 0)); break;
        }
    }

    void Hang(Node parent, Vector3 place)
    {
        Node.SetParent(parent, keepPlace: false);
        Node.LocalPosition = place;
    }
}
