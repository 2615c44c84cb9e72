namespace KXProtoBuf;

/// <summary>How a member's values are laid out, where its type leaves a choice.</summary>
public enum DataFormat
{
    Default = 0,

    /// <summary>Small negative numbers are short.</summary>
    ZigZag = 1,

    TwosComplement = 2,
    FixedSize = 3,

    /// <summary>A message ends with a mark instead of beginning with its length.</summary>
    Group = 4,

    /// <summary>Times as everybody knows them, Timestamp and Duration.</summary>
    WellKnown = 5,
}
