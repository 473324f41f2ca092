using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>The live picture of pages without a game. It has two reticles, both hidden until a page asks for one.</summary>
public sealed class FPVToolScreen : Component
{
    [At("Screen")] readonly ScreenLooks mLooks = null!;
    [At("Screen/reticleA")] readonly Node mReticleA = null!;
    [At("Screen/reticleB")] readonly Node mReticleB = null!;
    Node? mCurrReticle;

    public void SetStateNormal() => mLooks.SetStateNormal();
    public void SetStateDead() => mLooks.SetStateDead();
    public void SetStateWait() => mLooks.SetStateWait();

    /// <param name="type">A <see cref="ReticleType"/>; any other number keeps the reticle that shows.</param>
    public void SetReticleType(int type)
    {
        mCurrReticle = (ReticleType)type switch { ReticleType.RT_Round => mReticleA, ReticleType.RT_Cross => mReticleB, _ => mCurrReticle };
        mReticleA.Active = mCurrReticle == mReticleA;
        mReticleB.Active = mCurrReticle == mReticleB;
    }

    /// <param name="offset">From -1 at the left edge of the screen to 1 at the right one.</param>
    public void SetReticleXOffset(float offset) => mReticleA.Pos = mReticleB.Pos = mReticleA.Pos with { X = Node.Width * offset / 2 };

    /// <param name="offset">From -1 at the lower edge of the screen to 1 at the upper one.</param>
    public void SetReticleYOffset(float offset) => mReticleA.Pos = mReticleB.Pos = mReticleA.Pos with { Y = Node.Height * offset / 2 };
}
