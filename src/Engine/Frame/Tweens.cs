using System.Numerics;

namespace Engine;

/// <summary>The tweens of a scene.</summary>
public sealed class Tweens(Scene scene)
{
    readonly List<Tween> tweens = [];

    /// <summary>Calls with values from 0 to 1 over so many seconds; with no time at all the end comes in the next frame.</summary>
    public Tween Run(ILive owner, float seconds, Action<float>? set)
    {
        var tween = new Tween(owner, seconds, set);
        tweens.Add(tween);
        return tween;
    }

    public Tween Move(Node node, Vector2 to, float seconds) =>
        Change(node, seconds, () => node.Pos, (from, t) => node.Pos = Vector2.Lerp(from, to, t));

    public Tween ScaleTo(Node node, float to, float seconds) =>
        Change(node, seconds, () => node.Scale, (from, t) => node.Scale = Vector3.Lerp(from, new(to, to, 1), t));

    /// <summary>Runs an action after some seconds, unless its owner is destroyed or the tween is stopped before.</summary>
    public Tween Delay(ILive owner, float seconds, Action action) => Run(owner, seconds, null).Then(action);

    /// <summary>Turns a node on the canvas by degrees, counter-clockwise.</summary>
    public Tween TurnBy(Node node, float degrees, float seconds) =>
        Change(node, seconds, () => node.Turn, (from, t) => node.Turn = from + degrees * t);

    /// <summary>Changes the opacity of a node with everything below it.</summary>
    public Tween Fade(CanvasGroup group, float to, float seconds) =>
        Change(group, seconds, () => group.Alpha, (from, t) => group.Alpha = float.Lerp(from, to, t));

    public Tween Tint(Graphic graphic, Color to, float seconds) =>
        Change(graphic, seconds, () => graphic.Color, (from, t) => graphic.Color = Color.Mix(from, to, t));

    /// <summary>Swells to a scale and swings back, weaker each time.</summary>
    public Tween Punch(Node node, float strength, float seconds, int swings = 10) =>
        Change(node, seconds, () => node.Scale,
            (from, t) => node.Scale = from * (1 + strength * (1 - t) * MathF.Sin(t * swings * MathF.PI))).With(Eases.Linear);

    /// <summary>
    /// Changes a value. The tween starts from what it finds when its wait is over, so that tweens with different waits make a sequence.
    /// </summary>
    Tween Change<T>(ILive owner, float seconds, Func<T> get, Action<T, float> set) where T : struct
    {
        T? from = null;
        return Run(owner, seconds, t => set(from ??= get(), t));
    }

    public void Stop(ILive owner)
    {
        foreach (var tween in tweens)
            if (tween.Owner == owner) tween.Stop();
    }

    /// <summary>Brings everything of an owner to its end now.</summary>
    public void Finish(ILive owner)
    {
        for (int i = 0; i < tweens.Count; i++)
            if (tweens[i].Owner == owner) tweens[i].Finish();
    }

    internal void Step(float seconds)
    {
        int count = tweens.Count;
        bool isHeld = scene.NextPicture.IsAwaited;
        for (int i = 0; i < count; i++)
        {
            try { tweens[i].Step(seconds, isHeld); }
            catch (Exception error) { scene.Report(error); tweens[i].Stop(); }
        }
        int kept = 0;
        for (int i = 0; i < tweens.Count; i++)
            if (!tweens[i].Done) tweens[kept++] = tweens[i];
        tweens.RemoveRange(kept, tweens.Count - kept);
    }
}
