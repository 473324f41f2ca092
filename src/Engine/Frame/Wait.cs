namespace Engine;

/// <summary>What a frame task waits for before its next step. The default is the next frame.</summary>
public readonly struct Wait
{
    enum Kind : byte { Frame, EndOfFrame, Seconds, Condition }

    readonly Kind kind;
    readonly float seconds;
    readonly Func<bool>? condition;

    Wait(Kind kind, float seconds = 0, Func<bool>? condition = null) =>
        (this.kind, this.seconds, this.condition) = (kind, seconds, condition);

    public static Wait Frame => default;

    /// <summary>Goes on after this frame, or the next one, was drawn.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);
    public static Wait Until(Func<bool> condition) => new(Kind.Condition, condition: condition);
    public static Wait For(FrameTask task) => new(Kind.Condition, condition: () => task.Done);
    public static Wait For(SceneLoad load) => new(Kind.Condition, condition: () => load.Done);
    public static Wait For(Work work) => new(Kind.Condition, condition: () => work.Done);

    internal bool AtEndOfFrame => kind == Kind.EndOfFrame;

    internal bool IsOver(float waited) => kind switch
    {
        Kind.Seconds => waited >= seconds - Scene.Tolerance,
        Kind.Condition => condition!(),
        _ => true,
    };
}
