namespace Engine;

/// <summary>A mistake in a template, with its place.</summary>
public sealed class TemplateException(string place, string message, Exception? inner = null) : Exception($"{place}: {message}", inner);
