namespace MLib;

/// <summary>A part of a text that somebody else holds. The end is the index behind the last character.</summary>
public readonly record struct KXRange(int StartIndex, int EndIndex)
{
    public int Length => EndIndex - StartIndex;
}
