namespace Wheelhouse.Workbench;

/// <summary>How the tests look at a <see cref="Page"/>.</summary>
public enum Walk
{
    /// <summary>Reached once, then switched through all languages and sizes. Texts that code has set whole follow too.</summary>
    Usual,

    /// <summary>Reached anew in each language, which costs nine times as much: for tight texts that code puts together.</summary>
    EachLanguage,

    /// <summary>Reached once and checked as it is: for pages without texts, and those that can't be stepped on alone.</summary>
    Once,

    /// <summary>Pages that aren't reached at all: they need a browser, the GPU or several applications.</summary>
    Never,
}
