using System.Numerics;

namespace Engine;

/// <summary>A picture that stands in the world.</summary>
public sealed class SpriteRenderer : Drawable, IColored
{
    /// <summary>Four corners, and four around them: the inside and a strip along each side.</summary>
    private static readonly uint[] softQuad = [0, 1, 2, 0, 2, 3, 0, 1, 5, 0, 5, 4, 1, 2, 6, 1, 6, 5, 2, 3, 7, 2, 7, 6, 3, 0, 4, 3, 4, 7];

    public Sprite? Sprite { get; set; }
    public Color Color { get; set; } = Color.White;
    public Blend Blend { get; set; }
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    /// <summary>
    /// In units of its object. Above 0, the picture fills this area around the object's place; what doesn't fit its
    /// proportion is cut off. Without a sprite the area is filled with the colour.
    /// </summary>
    public Vector2 Window { get; set; }

    /// <summary>Which part of the picture stays when <see cref="Window"/> cuts it, (0, 0) for its lower left.</summary>
    public Vector2 Focus { get; set; } = new(0.5f, 0.5f);

    /// <summary>Turns to each camera, whatever the object's own rotation. What hangs on such a picture, like the glow on a lantern, stays where it hangs.</summary>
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
            if (Window.x > 0 && Window.y > 0)
                return new(-Window.x / 2, -Window.y / 2, Window.x, Window.y);
            if (Sprite is null)
                return default;
            var size = Sprite.Size / Sprite.PixelsPerUnit;
            return new(-size.x * Sprite.Pivot.x, -size.y * Sprite.Pivot.y, size.x, size.y);
        }
    }

    public override bool IsAt(Camera camera, Ray ray) => FacesCamera && MeetsFacing(camera, ray) is { } point && Area.Contains(point);

    protected internal override void Draw(Painter painter, Camera camera)
    {
        var area = Area;
        if (area.width <= 0 || Color.a <= 0)
            return;
        painter.Blend = Blend;
        if (Blend == Blend.Add)
            painter.Shade = painter.Shade.OfLamp;
        painter.Matrix = Matrix4x4.CreateScale(FlipX ? -1 : 1, FlipY ? -1 : 1, 1) * (FacesCamera ? Turned(camera) : Transform.Matrix);
        var texture = Sprite?.Texture ?? Painter.White;
        if (Window == default || painter.Shade.Veil.a > 0)
            painter.Picture(texture, area, Shown(area), Color);
        else
            DrawSoft(painter, texture, area, Shown(area));
    }

    private Matrix4x4 Turned(Camera camera)
    {
        var matrix = Facing(camera);
        if (Transform.Parent?.Owner.Get<SpriteRenderer>() is { FacesCamera: true } bearer)
        {
            var place = Transform.LocalPosition;
            matrix.Translation = System.Numerics.Vector3.Transform(new(bearer.FlipX ? -place.x : place.x, place.y, place.z), bearer.Facing(camera));
        }
        return matrix;
    }

    /// <summary>Other pictures have clear edges of their own; one that is cut needs them, or it shows steps when it is turned.</summary>
    private void DrawSoft(Painter painter, Texture texture, Rect area, Rect uv)
    {
        var half = 0.5f / MathF.Max(0.001f, (painter.ToPixel(Vector3.Right) - painter.ToPixel(default)).Length);
        var color = Color * painter.Shade.Light;
        var (full, clear) = (painter.Tint(color), painter.Tint(color.WithAlpha(0)));
        var to = painter.Triangles(texture, 8, softQuad);
        for (var i = 0; i < 4; i++)
        {
            bool atRight = i is 1 or 2, atBottom = i > 1;
            to[i] = Corner(atRight, atBottom, -half, full);
            to[i + 4] = Corner(atRight, atBottom, half, clear);
        }

        Vertex Corner(bool atRight, bool atBottom, float outward, uint tint)
        {
            float x = atRight ? area.Right + outward : area.x - outward, y = atBottom ? area.y - outward : area.Top + outward;
            return new(
                System.Numerics.Vector3.Transform(new(x, y, 0), painter.Matrix),
                new(uv.x + (x - area.x) / area.width * uv.width, uv.y + (area.Top - y) / area.height * uv.height),
                tint);
        }
    }

    /// <summary>The part of the texture that is seen.</summary>
    private Rect Shown(Rect area)
    {
        var uv = Sprite?.Uv ?? new(0, 0, 1, 1);
        if (Sprite is null || Window == default)
            return uv;
        var scale = MathF.Max(area.width / Sprite.Size.x, area.height / Sprite.Size.y);
        float width = uv.width * area.width / (Sprite.Size.x * scale), height = uv.height * area.height / (Sprite.Size.y * scale);
        return new(uv.x + (uv.width - width) * Focus.x, uv.y + (uv.height - height) * (1 - Focus.y), width, height);
    }
}
