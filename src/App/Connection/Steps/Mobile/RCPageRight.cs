using Engine;

namespace Wheelhouse.Connection;

/// <summary>Explains the robot's own gamepad, in three steps.</summary>
public sealed class RCPageRight : BasePageRight
{
    [At("RCPage1")] readonly Node page1 = null!;

    protected override Node FirstPage => page1;
    protected override bool GoesBack => false;

    void ShowPage(string name) => TurnTo(Node[name]);
}
