namespace Wheelhouse.Lab.Store;

/// <summary>Whether <see cref="SystemUploadScratch"/> is busy with one program or with all.</summary>
public enum UploadScratchType { Single, All }
