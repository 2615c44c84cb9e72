namespace Engine;

/// <summary>A line of a <see cref="TextBlock"/>: its characters, and its place below the top of the text.</summary>
public readonly record struct TextLine(int First, int Count, float Width, float Top, float Height)
{
    public int End => First + Count;
    public float Bottom => Top + Height;

    /// <summary>Whether the text goes on, but there was no room.</summary>
    public bool IsCut { get; init; }
}
