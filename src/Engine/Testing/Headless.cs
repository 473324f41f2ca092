using System.Numerics;

namespace Engine;

/// <summary>
/// Uses a scene as a person would, without a window. Paths begin at any node of that name: "ViewMenu/Top/Settings".
/// What a person couldn't do fails with the reason: a node that is missing, hidden or covered.
/// </summary>
/// <param name="clock">Goes on with the frames.</param>
/// <param name="step">Steps the scene where somebody else does it, such as a window that shows it.</param>
public sealed class Headless(Scene scene, SteppedClock? clock = null, Action? step = null)
{
    public static readonly TimeSpan FrameTime = TimeSpan.FromSeconds(1) / 60;

    readonly Dictionary<int, Vector2> pointers = [];

    public Scene Scene => scene;

    /// <summary>Steps so many frames. What runs beside the main thread is waited for, so no time passes before its answer.</summary>
    public void Run(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            scene.WaitForWork();
            clock?.Advance(FrameTime);
            if (step is null) Step(scene);
            else step();
        }
    }

    /// <summary>Steps a scene and draws it as a window would, on a <see cref="Sketch"/> unless the scene has a card.</summary>
    public static void Step(Scene scene) => scene.Step(scene.Graphics ??= new Sketch());

    public void Seconds(float seconds) => Run((int)MathF.Round(seconds * 60));

    /// <summary>Does something inside the next frame. Where a window steps the scene, textures can be made only there.</summary>
    public void InFrame(Action deed)
    {
        scene.Tweens.Delay(scene.Root, 0, deed);
        Run();
    }

    /// <summary>A node by its path, hidden ones too.</summary>
    public Node Find(string path) => Search(scene.Root, path) ?? throw new HeadlessException($"there is no node \"{path}\"");

    /// <summary>Whether that node is there and shown.</summary>
    public bool Shows(string path) => Search(scene.Root, path) is { Shown: true };

    /// <summary>A node's middle on the screen, in pixels from the lower left corner.</summary>
    public static Vector2 MiddleOf(Node node) => Vector2.Transform(node.Corner + node.Size / 2, node.World);

    public string Text(string path) => Find(path).Get<Text>()?.Value ?? throw new HeadlessException($"\"{path}\" has no text");

    /// <summary>Clicks the middle of a node with the mouse. As a person's click it lasts longer than a frame.</summary>
    public void Click(string path)
    {
        var place = Middle(path);
        scene.Input.Pointer(InputState.Mouse, PointerPhase.Move, place);
        scene.Input.Pointer(InputState.Mouse, PointerPhase.Down, place);
        Run();
        scene.Input.Pointer(InputState.Mouse, PointerPhase.Up, place);
        Run();
    }

    /// <summary>Puts a finger on the middle of a node.</summary>
    public void Press(string path, int id = 0)
    {
        pointers[id] = Middle(path);
        scene.Input.Pointer(id, PointerPhase.Down, pointers[id]);
        Run();
    }

    /// <summary>Moves a finger by units of the canvas, right and up.</summary>
    public void Move(int id, Vector2 by)
    {
        pointers[id] = Held(id) + by * Math.Min(scene.Screen.X / Canvas.Reference.X, scene.Screen.Y / Canvas.Reference.Y);
        scene.Input.Pointer(id, PointerPhase.Move, pointers[id]);
        Run();
    }

    public void Release(int id = 0)
    {
        scene.Input.Pointer(id, PointerPhase.Up, Held(id));
        pointers.Remove(id);
        Run();
    }

    public void Type(string text)
    {
        scene.Input.Type(text);
        Run();
    }

    /// <summary>Presses keys together and lets them go.</summary>
    public void Tap(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys) scene.Input.Press(key);
        Run();
        for (int i = keys.Length - 1; i >= 0; i--) scene.Input.Release(keys[i]);
        Run();
    }

    Vector2 Held(int id) => pointers.TryGetValue(id, out var at) ? at : throw new HeadlessException($"pointer {id} is not down");

    Vector2 Middle(string path)
    {
        var node = Find(path);
        if (!node.Shown) throw new HeadlessException($"\"{path}\" is hidden");
        var place = MiddleOf(node);
        if (place.X < 0 || place.Y < 0 || place.X > scene.Screen.X || place.Y > scene.Screen.Y)
            throw new HeadlessException($"\"{path}\" is off the screen");
        var hit = scene.Pointers.Hit(place);
        for (var above = hit; above is not null; above = above.Parent)
            if (above == node) return place;
        throw new HeadlessException(hit is null ? $"\"{path}\" takes no pointers" : $"\"{path}\" is covered by \"{hit.Path}\"");
    }

    static Node? Search(Node node, string path)
    {
        if (node.Find(path) is { } found) return found;
        foreach (var child in node.Children)
            if (Search(child, path) is { } below) return below;
        return null;
    }
}

/// <summary>Something that a person couldn't have done.</summary>
public sealed class HeadlessException(string message) : Exception(message);
