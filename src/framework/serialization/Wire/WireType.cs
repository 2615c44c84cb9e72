namespace KXProtoBuf;

/// <summary>How a field's value is laid out in bytes.</summary>
public enum WireType
{
    /// <summary>No value is pending; of a repeated field: not packed.</summary>
    None = -1,

    Variant = 0,
    Fixed64 = 1,

    /// <summary>A length and so many bytes: texts, bytes, messages, packed numbers.</summary>
    String = 2,

    StartGroup = 3,
    EndGroup = 4,
    Fixed32 = 5,

    /// <summary>A variant that keeps small negative numbers short. Headers know it as <see cref="Variant"/>.</summary>
    SignedVariant = 8,
}

/// <summary>How the length of a message is written in front of it.</summary>
public enum PrefixStyle
{
    None = 0,
    Base128 = 1,
    Fixed32 = 2,
    Fixed32BigEndian = 3,
}

/// <summary>Data that are no message of the type, or a type that can't be one.</summary>
public class ProtoException(string message, Exception? innerException = null) : Exception(message, innerException);
