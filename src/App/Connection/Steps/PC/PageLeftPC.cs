namespace Wheelhouse.Connection;

/// <summary>The list of steps in <see cref="ViewQXConnectionPC"/>, whose router page changes their explanations.</summary>
public sealed class PageLeftPC : PageLeft;
