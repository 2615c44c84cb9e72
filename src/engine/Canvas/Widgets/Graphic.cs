namespace Engine;

/// <summary>Something visible on a canvas that fills its object's rectangle.</summary>
public abstract class Graphic : CanvasComponent, IColored
{
    public virtual Color Color { get; set; } = Color.White;

    /// <summary>The pointer doesn't reach what lies behind.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>What a button or field adds to show its state: another colour, a factor for it, and a shift.</summary>
    internal Color? ColorInstead { get; set; }
    internal Color Tint { get; set; } = Color.White;
    internal Vector2 Nudge { get; set; }

    /// <param name="area">The rectangle in the coordinates in which the painter draws.</param>
    /// <param name="color">The colour as it is to appear now.</param>
    protected internal abstract void Draw(Painter painter, Rect area, Color color);
}
