using System.Numerics;
using Engine;

namespace Wheelhouse.Battle;

/// <summary>A part of a room page. It makes way for the preview, and is locked while the player is ready.</summary>
public sealed class RoomBlock : Component
{
    public const float AnimTime = 0.3f;

    [At(".")] readonly CanvasGroup group = null!;
    Vector2 home;
    Tween? move;

    /// <summary>Where the part goes to make way, in parts of the page's size.</summary>
    public Vector2 Away { get; set; }

    public bool IsLocked { set => group.Interactable = !value; }

    public void Slide(bool away)
    {
        move?.Stop();
        Node.Active = true;
        move = Scene.Tweens.Move(Node, away ? home + Away * Node.Parent!.Size : home, AnimTime)
            .With(Eases.SineInOut).Then(() => Node.Active = !away);
    }

    protected override void OnCreate() => home = Node.Pos;
}
