namespace Engine;

/// <summary>A body that moves: lit anew for each picture, together with all others of its kind.</summary>
public sealed class LitMesh : Component, IVisible
{
    public Mesh? Mesh { get; set; }

    /// <summary>How much of the light it takes; the rest is plain colour.</summary>
    public float Lit { get; set; } = 1;

    public void Show(Sight sight)
    {
        if (Mesh is not null) sight.Bodies.Add(Mesh, Node.World, sight.Camera.Light.Part(Lit), sight.Eye);
    }
}
