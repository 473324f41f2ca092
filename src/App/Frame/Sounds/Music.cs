using Engine;

namespace Wheelhouse.Frame;

/// <summary>The one piece of music that plays. The next one comes in while the last still fades.</summary>
public sealed class Music(Sounds sounds)
{
    const float In = 1.2f, Out = 0.8f, Between = 0.4f, Leave = 0.5f;

    readonly Dictionary<string, ClipVoice> resting = [];
    ClipVoice? voice;
    float wait;
    bool heard;

    /// <summary>The piece that plays; null is silence.</summary>
    public string? Piece { get; private set; }

    /// <summary>Whether the music is away: the piece fades out and waits where it is.</summary>
    internal bool Away { get; set; }

    public void Play(string? piece) => Play(piece, Out);

    internal void Play(string? piece, float fade)
    {
        if (piece == Piece) return;
        if (Piece is not null && SoundBook.Own.Tunes[Piece].Resumes && voice is not null)
        {
            voice.Fade(0, fade);
            resting[Piece] = voice;
        }
        else
        {
            voice?.Stop(fade);
        }
        wait = voice is null ? 0 : Between;
        heard = false;
        Piece = piece;
        if (piece is null) voice = null;
        else if (!resting.Remove(piece, out voice)) voice = sounds.PlayMusic(piece);
    }

    internal void Step(float dt)
    {
        wait -= dt;
        bool hear = wait <= 0 && !Away;
        if (hear == heard) return;
        heard = hear;
        voice?.Fade(heard ? 1 : 0, heard ? In : Leave);
    }
}
