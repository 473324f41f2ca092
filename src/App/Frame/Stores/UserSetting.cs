namespace Wheelhouse.Frame;

/// <summary>One of the user's settings with its type; <see cref="UserSettings"/> declares them all.</summary>
/// <typeparam name="T">What it is to the program. A choice of an enumeration is stored as its number.</typeparam>
public sealed class UserSetting<T>(string group, string key) : IStoredValue<T> where T : notnull
{
    /// <summary>Assigning it calls its listeners, also with the value it had; saving is another step.</summary>
    public T Value
    {
        get => From(Node.GetValue<object>());
        set => DataStore<SettingManager>.SetValue(value is Enum ? Convert.ToInt32(value) : value, group, key);
    }

    public IDataNode Node => DataStore<SettingManager>.GetSettingData(group, key)!;

    public T From(object? stored) => (T)stored!;
}
