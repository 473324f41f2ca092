namespace Engine;

/// <summary>What a <see cref="RecycledList"/> shows: rows, each a copy of a hidden child of the list's content.</summary>
public interface IRows
{
    int Count { get; }

    /// <summary>The name of the child that the row is a copy of.</summary>
    string TemplateOf(int row);

    /// <summary>The room that the row takes, with the gap below it.</summary>
    float HeightOf(int row);

    /// <summary>Makes a node show the row. It may have shown another one before.</summary>
    void Bind(int row, Node node);

    /// <summary>The node's row has left the view.</summary>
    void Unbind(Node node) { }
}
