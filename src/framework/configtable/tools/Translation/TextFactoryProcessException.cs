namespace KXFrameWork.ConfigTable.Trans;

/// <summary>A reg file doesn't fit the classes of the rows.</summary>
public sealed class TextFactoryProcessException(string message) : Exception(message);
