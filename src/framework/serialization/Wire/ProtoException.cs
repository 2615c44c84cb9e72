namespace KXProtoBuf;

/// <summary>Data that are no message of the type, or a type that can't be one.</summary>
public class ProtoException(string message, Exception? innerException = null) : Exception(message, innerException);
