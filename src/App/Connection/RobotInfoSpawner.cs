using Engine;

namespace Wheelhouse.Connection;

/// <summary>Puts the robot's status where a template has kept its place with a picture.</summary>
public sealed class RobotInfoSpawner : Component
{
    [At("PlaceHolderImage")] readonly Node placeholder = null!;

    protected override void OnCreate()
    {
        placeholder.Active = false;
        Scene.Open(nameof(RobotInfo), Node);
    }
}
