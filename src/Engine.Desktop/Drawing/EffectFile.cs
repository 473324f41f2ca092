using System.Text;

namespace Engine.Desktop;

/// <summary>
/// Puts GLSL shaders into the file that MonoGame reads its effects from; its own compiler is not to be had everywhere.
/// What is written here follows MonoGame's reader, version 11 of the format.
/// </summary>
static class EffectFile
{
    const byte Version = 11, OpenGL = 0, VectorClass = 1, MatrixClass = 2, FloatType = 3;
    const int RowSize = 16;

    /// <summary>
    /// The vertex shader reads the attributes "position", "tint" and "spot" and the rows of "scene":
    /// the matrix Transform, FogDepth and FogColor.
    /// The pixel shader reads the rows of "values", one for each name.
    /// </summary>
    public static byte[] Write(string vertex, string pixel, string[] values)
    {
        using var memory = new MemoryStream();
        using var file = new BinaryWriter(memory);
        file.Write("MGFX"u8);
        file.Write([Version, OpenGL]);
        file.Write(HashCode.Combine(vertex, pixel)); // MonoGame compiles files of one number only once

        file.Write(2);
        WriteRows(file, "scene", [(0, 0), (1, 4), (2, 5)]);
        WriteRows(file, "values", [.. values.Select((_, i) => (3 + i, i))]);

        file.Write(2);
        WriteShader(file, isVertex: true, vertex, rows: 0, "position", "tint", "spot");
        WriteShader(file, isVertex: false, pixel, rows: 1);

        file.Write(3 + values.Length);
        WriteParameter(file, "Transform", MatrixClass, rows: 4);
        WriteParameter(file, "FogDepth", VectorClass);
        WriteParameter(file, "FogColor", VectorClass);
        foreach (string value in values) WriteParameter(file, value, VectorClass);

        file.Write(1);
        WriteName(file, "technique");
        file.Write(1);
        WriteName(file, "pass");
        file.Write(0); // the first shader for vertices
        file.Write(1); // the second for pixels
        file.Write([0, 0, 0]); // no blending, depth and culling of its own
        file.Write("MGFX"u8);
        return memory.ToArray();
    }

    static void WriteRows(BinaryWriter file, string name, (int Parameter, int Row)[] parameters)
    {
        file.Write(name);
        file.Write((short)(parameters.Length == 0 ? 0 : RowSize * (parameters[^1].Row + 1)));
        file.Write(parameters.Length);
        foreach (var (parameter, row) in parameters)
        {
            file.Write(parameter);
            file.Write((short)(RowSize * row));
        }
    }

    static void WriteShader(BinaryWriter file, bool isVertex, string source, byte rows, params string[] attributes)
    {
        file.Write(isVertex);
        file.Write(""); // where it came from
        file.Write("");
        file.Write(source.Length);
        file.Write(Encoding.ASCII.GetBytes(source));
        file.Write((byte)0); // samplers: the only one reads the first texture without being told
        file.Write([1, rows]);
        file.Write((byte)attributes.Length);
        for (byte i = 0; i < attributes.Length; i++)
        {
            file.Write(attributes[i]);
            file.Write([i, 0, 0, 0]); // MonoGame's usages 0 to 2 are position, colour and place in the texture
        }
    }

    static void WriteParameter(BinaryWriter file, string name, byte kind, byte rows = 1)
    {
        file.Write([kind, FloatType]);
        file.Write(name);
        WriteName(file, ""); // what it means
        file.Write([rows, 4]);
        file.Write(0L); // no parts
        file.Write(new byte[RowSize * rows]);
    }

    static void WriteName(BinaryWriter file, string name)
    {
        file.Write(name);
        file.Write(0); // no notes
    }
}
