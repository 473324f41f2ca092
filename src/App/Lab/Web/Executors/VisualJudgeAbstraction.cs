namespace Wheelhouse.Lab.Web;

/// <summary>The referee takes no steps from a page.</summary>
public sealed class VisualJudgeAbstraction : VirtualMessageAbstraction;
