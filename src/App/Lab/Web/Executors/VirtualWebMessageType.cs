namespace Wheelhouse.Lab.Web;

/// <summary>The families of a page's messages. Only <see cref="Control"/> is sent by the pages that we have.</summary>
public enum VirtualWebMessageType
{
    [VisualProperty("control", typeof(VisualControlAbstraction))] Control,
    [VisualProperty("gimbal", typeof(VisualGimbalAbstraction))] Gimbal,
    [VisualProperty("underpan", typeof(VirtualUnderpanAbstraction))] Underpan,
    [VisualProperty("watergun", typeof(VisualWatergunAbstraction))] Watergun,
    [VisualProperty("judge", typeof(VisualJudgeAbstraction))] Judge,
    [VisualProperty("tools", typeof(VisualToolsAbstraction))] Tools,
    [VisualProperty("event", typeof(VisualEventAbstraction))] Event,
    Last,
}

/// <summary>The scheme of a family's addresses, and the class that carries them out.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class VisualPropertyAttribute(string scheme, Type executor) : Attribute
{
    public string Scheme => scheme;
    public Type Executor => executor;
}
