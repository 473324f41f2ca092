namespace Wheelhouse.Battle;

/// <summary>A value of <see cref="BattleData"/> with its type.</summary>
/// <param name="node">Where it stands.</param>
/// <param name="otherwise">What it is while nobody has written it.</param>
sealed class BattleValue<T>(string node, string key, T otherwise) where T : notnull
{
    public T Value => BattleData.Find(node)?.FindChild(key) is { } found ? found.GetValue<T>() : otherwise;

    /// <summary>The value as <see cref="BattleData.Write(string, object, IEnumerable{ValueTuple{string, object}})"/> takes it.</summary>
    public (string Key, object Value) With(T value) => (key, value);
}
