namespace Wheelhouse.Lab.Store;

/// <summary>Whether the earlier uploader is busy with one program or with all.</summary>
public enum UploadScratchType { Single, All }
