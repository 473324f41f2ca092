using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Cockpit.ScreenShaders;

namespace Wheelhouse.Cockpit;

/// <summary>The three looks, each with its shader.</summary>
public sealed partial class ScreenLooks
{
    abstract class Look(string body, params string[] values) : State<ScreenLooks>, IDisposable
    {
        const float Rate = 5;

        ILook? shader;

        /// <summary>The shader with this frame's values; null while the picture is clear.</summary>
        public abstract ILook? Draw(ScreenLooks owner, IGraphics graphics);

        public void Dispose() => shader?.Dispose();

        protected static float Glide(float value, float target) => value.Towards(target, Rate * Scene.FrameSeconds);

        /// <summary>The shader is compiled when it is first seen.</summary>
        protected ILook Set(IGraphics graphics, string name, Vector4 value)
        {
            (shader ??= graphics.CreateLook(body, values)).Set(name, value);
            return shader;
        }
    }

    sealed class StateNormal() : Look(ScreenShaders.Noise, Offset)
    {
        /// <summary>The size of a flake of snow in units of the canvas.</summary>
        const float Flake = 3;

        public override ILook? Draw(ScreenLooks owner, IGraphics graphics) => owner.Noise == 0 ? null : Set(graphics, Offset,
            new(MathF.Ceiling(Flake * owner.Node.Canvas!.Unit), 0, owner.Noise, owner.Scene.Frame / 2 % 89 * 0.618f % 1));
    }

    sealed class StateDead() : Look(Grey, WBOffset)
    {
        const float mBWOffset = 1;

        float mCurrBWOffset;

        public override void Enter(ScreenLooks owner) => mCurrBWOffset = 0;

        public override void Execute(ScreenLooks owner) => mCurrBWOffset = Glide(mCurrBWOffset, mBWOffset);

        public override ILook? Draw(ScreenLooks owner, IGraphics graphics) =>
            mCurrBWOffset == 0 ? null : Set(graphics, WBOffset, new(mCurrBWOffset));
    }

    sealed class StateWait() : Look(Frosted, NoiseOffset, ColorOffset)
    {
        /// <summary>The blur and the loss of colour of a fully frosted picture.</summary>
        const float mNoiseOffset = 0.15f, mColorOffset = 1;

        float mCurrColorOffset;

        float mCurrNoiseOffset => mCurrColorOffset * mNoiseOffset;

        public override void Enter(ScreenLooks owner) => mCurrColorOffset = 0;

        public override void Execute(ScreenLooks owner) => mCurrColorOffset = Glide(mCurrColorOffset, owner.Fuzzy ? mColorOffset : 0);

        public override ILook? Draw(ScreenLooks owner, IGraphics graphics)
        {
            if (mCurrColorOffset == 0) return null;
            Set(graphics, NoiseOffset, new(mCurrNoiseOffset));
            return Set(graphics, ColorOffset, new(mCurrColorOffset));
        }
    }
}
