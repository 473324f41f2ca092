using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>A box that glides after something the robot sees, and hides when it hears no more of it.</summary>
public abstract class GlidingBox : Component
{
    const float Life = 0.5f, GlideRate = 20;

    /// <summary>Seconds until the box hides; null while it stays where it is.</summary>
    float? _Clock;

    /// <summary>Where the box is going, from the picture's middle in units of the canvas.</summary>
    public Vector2 mTarPos { get; protected set; }
    public Vector2 mTarScale { get; protected set; }

    protected bool IsGliding => _Clock is not null;

    public virtual void Hide() => Node.Active = false;

    /// <param name="position">From the picture's middle in parts of its size, y up.</param>
    /// <returns>False for the position (-1, -1), which means "no news".</returns>
    protected bool SetTarget(Vector2 position, Vector2 size, Vector2 videoArea)
    {
        if (position == -Vector2.One) return false;
        mTarPos = position * videoArea;
        mTarScale = size * videoArea;
        return true;
    }

    protected virtual void StartGliding() => _Clock = Running ? Life : null;

    protected void StopGliding() => _Clock = null;

    protected override void OnUpdate(float seconds)
    {
        if (_Clock is null) return;
        float part = Math.Min(1, GlideRate * seconds);
        Node.Pos = Vector2.Lerp(Node.Pos, mTarPos, part);
        Node.Size = Vector2.Lerp(Node.Size, mTarScale, part);
        _Clock -= seconds;
        if (_Clock < 0) Hide();
    }

    protected override void OnDisable() => StopGliding();
}
