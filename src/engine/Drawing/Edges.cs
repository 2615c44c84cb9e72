namespace Engine;

/// <summary>A width for each side of a rectangle.</summary>
public record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public readonly float Across => Left + Right;
    public readonly float Down => Top + Bottom;
}
