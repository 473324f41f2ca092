namespace Wheelhouse.Services;

/// <summary>Writes the bodies of web requests.</summary>
public static class ZylHttpHelper
{
    public const string Boundary = "---011000010111000001101001";

    /// <summary>A multipart/form-data body of text fields, in their order.</summary>
    /// <exception cref="ArgumentException">A name or a value would end its field and begin another.</exception>
    public static string CreateFormDataForParameters(IEnumerable<KeyValuePair<string, string>> fields) =>
        string.Concat(fields.Select(static field => Field(field.Key, field.Value))) + $"--{Boundary}--\r\n";

    static string Field(string name, string value) => name.AsSpan().ContainsAny("\"\r\n") || value.Contains($"--{Boundary}")
        ? throw new ArgumentException($"The field {name} can't be put into a form")
        : $"--{Boundary}\r\nContent-Disposition:form-data; name=\"{name}\"\r\n\r\n{value}\r\n";
}
