using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The one vertex format of everything that is drawn, flat or in space.</summary>
/// <param name="Position">Where it stands.</param>
/// <param name="Color">Red in the lowest byte, opacity multiplied in (<see cref="Color.Premultiplied"/>).</param>
/// <param name="Place">The place in the texture, (0, 0) at its upper left corner; unused where none is drawn.</param>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public record struct Vertex(Vector3 Position, uint Color, Vector2 Place);
