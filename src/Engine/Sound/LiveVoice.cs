namespace Engine;

/// <summary>Sound that somebody makes while it is heard. A block that is left untouched is silent.</summary>
public sealed class LiveVoice(SoundBlock fill) : Voice
{
    private protected override bool Read(Span<float> block)
    {
        fill(block, 2);
        return true;
    }
}
