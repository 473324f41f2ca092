using System.Text.Json;

namespace Engine;

/// <summary>Reads members that may be missing.</summary>
static class JsonMembers
{
    public static JsonElement? Member(this JsonElement json, string name) =>
        json.ValueKind == JsonValueKind.Object && json.TryGetProperty(name, out var member) ? member : null;

    /// <summary>A member's text. Null also for one with half a character in it, which a script can make and .NET refuses.</summary>
    public static string? Text(this JsonElement json, string name)
    {
        try { return json.Member(name)?.GetString(); }
        catch (InvalidOperationException) { return null; }
    }
}
