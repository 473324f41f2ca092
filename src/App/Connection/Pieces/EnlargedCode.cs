using Engine;

namespace Wheelhouse.Connection;

/// <summary>The pairing code as large as the screen allows. Any press closes it.</summary>
public sealed class EnlargedCode : Component
{
    public void Hide() => Node.Active = false;
}
