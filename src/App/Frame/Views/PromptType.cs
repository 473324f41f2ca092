namespace Wheelhouse.Frame;

/// <summary>What a prompt offers: one button, a button that confirms and one that cancels, or a list with both.</summary>
public enum PromptType { Normal, Select, MultiSelect }
