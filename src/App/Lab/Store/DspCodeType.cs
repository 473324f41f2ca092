namespace Wheelhouse.Lab.Store;

/// <summary>How a program is written: with blocks, or as text. The names go into its sign.</summary>
public enum DspCodeType { Scratch, Python }
