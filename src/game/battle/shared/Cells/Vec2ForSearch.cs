namespace K7;

/// <summary>A cell on the way of a search.</summary>
public sealed class Vec2ForSearch
{
    public Vec2? Point;
    public int SearchDepth;
    public Vec2ForSearch? LastNode;
}
