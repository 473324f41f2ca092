namespace Engine;

/// <summary>A component that knows how much room its content wants, in units.</summary>
public interface IContent
{
    float WantedWidth { get; }
    float WantedHeight(float width);
}
