using System.Numerics;

namespace Engine;

/// <summary>
/// How a widget looks in its states. A template gives a state some values; while the state lasts they hold, the later state over the
/// earlier, and afterwards the usual values return. Places, sizes and colours glide.
/// </summary>
public sealed class States : Component
{
    sealed class Look(object owner, Property property, object? usual)
    {
        public readonly object Owner = owner;
        public readonly Property Property = property;
        public readonly object? Usual = usual;
        public object? Wanted = usual;
    }

    readonly List<string> active = [];
    readonly Dictionary<(string, string), Look> looks = [];

    /// <summary>The states in the order of the template.</summary>
    internal List<(string Name, float Seconds, IReadOnlyList<Setting> Settings)> All { get; private set; } = [];

    internal void Add(string name, float seconds, IReadOnlyList<Setting> settings) => All.Add((name, seconds, settings));

    public bool IsActive(string state) => active.Contains(state);

    public void Set(string state, bool on)
    {
        if (on == active.Contains(state)) return;
        if (on) active.Add(state);
        else active.Remove(state);
        Apply(state);
    }

    /// <summary>Gives a copy the usual look of the original, since it was made from what showed at that moment.</summary>
    internal override void AfterCopy(Component original)
    {
        var from = (States)original;
        All = from.All;
        foreach (var ((path, member), look) in from.looks)
            if (Target(path, member) is var (owner, property)) property.Set(owner, look.Usual);
    }

    void Apply(string changed)
    {
        float seconds = 0;
        foreach (var state in All)
        {
            if (state.Name == changed)
            {
                seconds = state.Seconds;
                foreach (var setting in state.Settings) Remember(setting);
            }
        }
        foreach (var look in looks.Values) look.Wanted = look.Usual;
        foreach (var state in All)
        {
            if (active.Contains(state.Name))
            {
                foreach (var setting in state.Settings)
                    if (Remember(setting) is { } look) look.Wanted = setting.Value(look.Property, Scene.Templates.Theme);
            }
        }
        Scene.Tweens.Stop(this);
        foreach (var look in looks.Values) Show(look, Running && Scene.Time > 0 ? seconds : 0);
    }

    Look? Remember(Setting setting)
    {
        if (looks.TryGetValue((setting.Path, setting.Member), out var look)) return look;
        var (owner, property) = setting.TargetFrom(Node);
        return looks[(setting.Path, setting.Member)] = new(owner, property, property.Get(owner));
    }

    (object Owner, Property Property)? Target(string path, string member) =>
        (path.Length == 0 ? Node : Node.Find(path)) is { } node ? Setting.Target(node, member) : null;

    void Show(Look look, float seconds)
    {
        var now = look.Property.Get(look.Owner);
        if (Equals(now, look.Wanted)) return;
        if (seconds > 0 && Blend.Of(look.Owner, look.Property, now, look.Wanted) is { } blend) Scene.Tweens.Run(this, seconds, blend);
        else look.Property.Set(look.Owner, look.Wanted);
    }
}
