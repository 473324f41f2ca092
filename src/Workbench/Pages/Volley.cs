using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Workbench;

/// <summary>Keeps a hundred beads in the air, as in the thickest of battles.</summary>
sealed class Volley : Component
{
    const int Beads = 100;

    readonly VirtualBullet[] beads = new VirtualBullet[Beads];

    protected override void OnCreate()
    {
        for (int i = 0; i < Beads; i++)
        {
            beads[i] = Node.AddChild("Bead").Add<VirtualBullet>();
            Throw(beads[i]);
        }
    }

    protected override void OnUpdate(float seconds)
    {
        foreach (var bead in beads)
            if (!bead.Flies) Throw(bead);
    }

    /// <summary>Across the arena, over the heads of most.</summary>
    void Throw(VirtualBullet bead)
    {
        float side = Scene.Random.Next(2) == 0 ? 1 : -1;
        bead.Node.Active = false;
        bead.Node.LocalPosition = new(3 * side, 0.3f + 0.5f * Scene.Random.NextSingle(), 4 * Scene.Random.NextSingle() - 2);
        bead.Node.Rotation = Node.Turned(-5 - 10 * Scene.Random.NextSingle(), -90 * side);
        bead.Node.Active = true;
    }
}
