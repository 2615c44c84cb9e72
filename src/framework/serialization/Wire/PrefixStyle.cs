namespace KXProtoBuf;

/// <summary>How the length of a message is written in front of it.</summary>
public enum PrefixStyle
{
    None = 0,
    Base128 = 1,
    Fixed32 = 2,
    Fixed32BigEndian = 3,
}
