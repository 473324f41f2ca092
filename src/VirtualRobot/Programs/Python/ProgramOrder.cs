using System.Numerics;
using Newtonsoft.Json.Linq;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Virtual;

/// <summary>A call that a program has made, with arguments that are of the right kind and within their limits.</summary>
sealed class ProgramOrder(RobotCall call, object[] arguments)
{
    /// <summary>Metres from the arena's middle within which a seen thing can be.</summary>
    const float Farthest = 50;

    public RobotCall Call => call;

    public float Number(int index) => (float)arguments[index];
    public string Word(int index) => (string)arguments[index];
    public bool Flag(int index) => (bool)arguments[index];
    public Vector3 Place(int index) => (Vector3)arguments[index];

    /// <summary>Reads [name, arguments…].</summary>
    /// <exception cref="InvalidDataException">It is no such call.</exception>
    public static ProgramOrder Read(JToken order)
    {
        if (order is not JArray { Count: > 0 } parts
            || RobotCall.All.FirstOrDefault(known => known.Name == ProgramTurn.Text(parts[0])) is not { } call
            || parts.Count != call.Parameters.Length + 1)
        {
            throw new InvalidDataException();
        }
        return new(call, [.. call.Parameters.Select((parameter, index) => Argument(parameter, parts[index + 1]))]);
    }

    static object Argument(RobotParameter parameter, JToken value) => parameter.Kind switch
    {
        RobotParameterKind.Number => Math.Clamp(ProgramTurn.Number(value), parameter.Min, parameter.Max),
        RobotParameterKind.Word when ProgramTurn.Text(value) is { } word && parameter.Choices.Contains(word) => word,
        RobotParameterKind.Flag when value.Type == JTokenType.Boolean => (bool)value,
        RobotParameterKind.Thing when value is JArray and [var x, var y, var z] =>
            Vector3.Clamp(new(ProgramTurn.Number(x), ProgramTurn.Number(y), ProgramTurn.Number(z)), new(-Farthest), new(Farthest)),
        _ => throw new InvalidDataException(),
    };
}
