namespace KXFrameWork.Net;

/// <summary>The other end sent bytes that are no segments.</summary>
public sealed class DataInvalidException(string message) : Exception(message);
