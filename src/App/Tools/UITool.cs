using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>A page of the internal tools. It finds its rows by their names, and talks to the robot's keys directly.</summary>
public abstract class UITool : Component
{
    static ZylCommandController Keys => ZylCommandController.Instance;

    /// <summary>The title of its tab, the same in every language.</summary>
    public abstract string GetName();

    protected void Listen(ZylKeys key, Action<ZylParamValue> handler) => this.Listen<ZylParamValue>(key, handler);

    protected void StopListening(ZylKeys key) => Keys.StopListening(key, this);

    protected void Read(ZylKeys key, Action<ZylParamValue> handler) => Read<ZylParamValue>(key, handler);
    protected void Read<T>(ZylKeys key, Action<T> handler) where T : ZylParamValue => Keys.GetValueForKey(key, this.IfSucceeded(handler));

    /// <summary>The last value of a key; null while no robot is linked.</summary>
    protected static ZylParamValue? Cached(ZylKeys key) => ControllerFactory.GetControl(ConnectMode.Real) is { IsConnect: true }
        && Keys.GetAvailableValueForKey(key) is { Succeeded: true } result ? result.Value : null;

    protected static void Set(ZylKeys key, long value) => Keys.SetValueForKey(key, value);
    protected static void Set(ZylKeys key, bool value, Action<ZylResult>? done = null) => Set(key, new ZylBoolParamValue(value), done);
    protected static void Set(ZylKeys key, ZylParamValue value, Action<ZylResult>? done = null) => Keys.SetValueForKey(key, value, done);

    protected static void Perform(ZylKeys key, Action<ZylResult>? done = null) => Keys.performAction(key, done);
    protected static void Perform(ZylKeys key, ZylParamValue value, Action<ZylResult> done) => Keys.performAction(key, value, done);

    protected static void Stream(ZylKeys key, ulong value) => Keys.directSendValue(key, value);

    /// <summary>A callback that logs one of two lines; null logs nothing.</summary>
    protected static Action<ZylResult> Logs(string success, string? failure = null, bool withError = false) => result =>
    {
        if ((result.Succeeded ? success : failure + (withError ? result.ErrorDesc : "")) is { Length: > 0 } line) Debuger.Log(line);
    };

    /// <summary>Does something at once and then every second, for as long as the page is shown.</summary>
    protected void Poll(Action poll)
    {
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            while (true)
            {
                poll();
                yield return Wait.Seconds(1);
            }
        }
    }

    /// <summary>A row or panel of this page, wherever it lies; what follows a slash is a path below it.</summary>
    protected Node Row(string path)
    {
        string[] parts = path.Split('/', 2);
        var row = Below(Node, parts[0]) ?? throw new InvalidOperationException($"{Node.Name} has no row \"{parts[0]}\"");
        return parts is [_, var inner] ? row[inner] : row;
    }

    /// <summary>The first control of a kind in a row.</summary>
    protected T In<T>(string row) where T : Component => Row(row).GetAll<T>().First();

    /// <summary>Writes into a value row, or onto a button.</summary>
    protected void Show(string row, object? value) =>
        Row($"{row}/Text").Get<Text>()!.Value = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    /// <summary>The whole part of a slider's value.</summary>
    protected int Whole(string row) => (int)In<Slider>(row).Value;

    static Node? Below(Node parent, string name)
    {
        foreach (var child in parent.Children)
            if ((child.Name == name ? child : Below(child, name)) is { } found) return found;
        return null;
    }
}
