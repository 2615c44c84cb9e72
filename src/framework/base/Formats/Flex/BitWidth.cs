namespace MLib.FlexBuffers;

/// <summary>How many bytes a number takes, as the power of two that the format stores.</summary>
public enum BitWidth : byte
{
    Width8 = 0,
    Width16 = 1,
    Width32 = 2,
    Width64 = 3,
}
