using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A line through points of the world.</summary>
public sealed class LineRenderer : Drawable, IColored
{
    /// <summary>In the world, whatever the object's own place.</summary>
    public List<Vector3> Points { get; set; } = [];

    public float Width { get; set; } = 0.1f;
    public Color Color { get; set; } = Color.White;
    public Blend Blend { get; set; }

    /// <summary>Stretched along the line, its upper edge at the end.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>Lies level like a path on the ground; else it turns its breadth to the camera.</summary>
    public bool IsFlat { get; set; }

    protected internal override Vector3 Foot => Points.Count > 0 ? (Points[0] + Points[^1]) * 0.5f : base.Foot;

    protected internal override void Draw(Painter painter, Camera camera)
    {
        painter.Blend = Blend;
        new Band(Sprite, Width, Width, Color, Color, IsFlat).Draw(painter, camera, CollectionsMarshal.AsSpan(Points));
    }
}
