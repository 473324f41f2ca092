using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Cockpit;

/// <summary>A row of cards that say which markers are to be hit. Each is a copy of the child "Marker", named after its sign.</summary>
public sealed class CardRow : Component
{
    [At("Marker")] readonly Node template = null!;
    readonly List<Node> cards = [];

    /// <summary>Lays out a card for each sign, in place of the earlier ones.</summary>
    public void Deal(ReadOnlySpan<char> signs)
    {
        foreach (var card in cards) card.Destroy();
        cards.Clear();
        foreach (char sign in signs)
        {
            var card = template.Clone();
            card.Get<Text>("Text").Value = card.Name = $"{sign}";
            card.Active = true;
            cards.Add(card);
        }
    }

    /// <summary>The card of a marker, also a hidden one; null when it has none.</summary>
    public Node? Find(int markerID) => MarkerIds.Sign(markerID) is { } sign ? Node.Find($"{sign}") : null;
}
