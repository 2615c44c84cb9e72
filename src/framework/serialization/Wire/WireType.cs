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
