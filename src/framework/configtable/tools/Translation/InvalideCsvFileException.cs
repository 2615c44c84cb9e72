namespace KXFrameWork.ConfigTable.Editor.Trans.Impl;

/// <summary>A file of translations isn't written as such files are.</summary>
public sealed class InvalideCsvFileException(string message) : Exception(message);
