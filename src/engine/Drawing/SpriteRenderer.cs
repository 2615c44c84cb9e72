using System.Numerics;

namespace Engine;

/// <summary>A picture that stands in the world.</summary>
public sealed class SpriteRenderer : Drawable, IColored
{
    public Sprite? Sprite { get; set; }
    public Color Color { get; set; } = Color.White;
    public Blend Blend { get; set; }
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    /// <summary>Turns to each camera, whatever the object's own rotation.</summary>
    public bool FacesCamera { get; set; }

    /// <summary>The box around it, without regard to cameras. A template that was never in a scene has one too.</summary>
    public Bounds Bounds
    {
        get
        {
            var area = Area;
            Vector3 a = Transform.ToWorld(new(area.x, area.y)), b = Transform.ToWorld(new(area.Right, area.y));
            Vector3 c = Transform.ToWorld(new(area.x, area.Top)), d = Transform.ToWorld(new(area.Right, area.Top));
            var min = System.Numerics.Vector3.Min(System.Numerics.Vector3.Min(a, b), System.Numerics.Vector3.Min(c, d));
            var max = System.Numerics.Vector3.Max(System.Numerics.Vector3.Max(a, b), System.Numerics.Vector3.Max(c, d));
            return new(min, max);
        }
    }

    private Rect Area
    {
        get
        {
            if (Sprite is null)
                return default;
            var size = Sprite.Size / Sprite.PixelsPerUnit;
            return new(-size.x * Sprite.Pivot.x, -size.y * Sprite.Pivot.y, size.x, size.y);
        }
    }

    protected internal override void Draw(Painter painter, Camera camera)
    {
        if (Sprite is null || Color.a <= 0)
            return;
        painter.Blend = Blend;
        if (Blend == Blend.Add)
            painter.Shade = painter.Shade.OfLamp;
        painter.Matrix = Matrix4x4.CreateScale(FlipX ? -1 : 1, FlipY ? -1 : 1, 1) * (FacesCamera ? Facing(camera) : Transform.Matrix);
        painter.Sprite(Sprite, Area, Color);
    }
}
