namespace Wheelhouse.Tools;

/// <summary>What the pages keep from one opening of the tools to the next, until the program ends.</summary>
sealed class ToolMemory
{
    public static ToolMemory Current => Application.Current.Part<ToolMemory>();

    public int mFireNum { get; set; }
    public bool mSWDebugEnabled { get; set; }
}
