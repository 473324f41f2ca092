namespace Engine;

/// <summary>Something that can be destroyed while others still hold a reference to it.</summary>
public interface ILive
{
    bool Destroyed { get; }
}
