namespace MLib.Files;

/// <param name="TotalSize">Of the files in the folder itself, in bytes.</param>
public sealed record FolderSizeInfo(string Folder, long TotalSize);
