namespace Engine;

/// <summary>A picture, or a plain coloured area.</summary>
public class Image : Graphic
{
    /// <summary>The triangles of a polygon with 64 corners.</summary>
    private static readonly uint[] ellipse = new uint[62 * 3];

    static Image()
    {
        for (uint i = 0; i < ellipse.Length; i += 3)
            (ellipse[i + 1], ellipse[i + 2]) = (i / 3 + 1, i / 3 + 2);
    }

    /// <summary>Without one the rectangle is filled with the colour.</summary>
    [Authored(Main = true)]
    public Sprite? Sprite { get; set; }

    public ImageKind Kind { get; set; }

    /// <summary>Stays in proportion, in the middle of the rectangle.</summary>
    public bool KeepAspect { get; set; }

    /// <summary>How much of a <see cref="ImageKind.Filled"/> picture is there, 0 to 1.</summary>
    public float Amount { get; set => field = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1); } = 1;

    public Fill Fill { get; set; }

    /// <summary>Where a turning fill begins, in degrees clockwise from the top.</summary>
    public float FillStart { get; set; }

    /// <summary>How far a turning fill goes when it is full: 90 for a quarter around a corner.</summary>
    public float FillSweep { get; set; } = 360;

    /// <summary>The point of the rectangle that a fill turns around.</summary>
    public Vector2 FillCenter { get; set; } = new(0.5f, 0.5f);

    /// <summary>What a button shows in its place, for as long as its state lasts.</summary>
    internal Sprite? Instead { get; set; }

    /// <summary>Gives the rectangle the size of the picture.</summary>
    public void SetNativeSize()
    {
        if (Sprite is not null)
            Rect.Size = Sprite.Size;
    }

    protected internal override void Draw(Painter painter, Rect area, Color color)
    {
        if (area.width <= 0 || area.height <= 0)
            return;
        var sprite = (Instead ?? Sprite).Alive();
        if (KeepAspect && sprite is not null)
            area = Fitted(sprite.Size, area);
        if (Kind == ImageKind.Filled)
            DrawFilled(painter, sprite, area, color);
        else if (Kind == ImageKind.Round)
            DrawRound(painter, sprite, area, color);
        else if (sprite is null)
            painter.Picture(Painter.White, area, new(0, 0, 1, 1), color);
        else if (Kind == ImageKind.Tiled)
            DrawTiled(painter, sprite, area, color);
        else
            painter.NineSlice(sprite, area, color);
    }

    private static void DrawRound(Painter painter, Sprite? sprite, Rect area, Color color)
    {
        var uv = sprite?.Uv ?? new(0, 0, 1, 1);
        var packed = painter.Tint(color);
        var to = painter.Triangles(sprite?.Texture ?? Painter.White, ellipse.Length / 3 + 2, ellipse);
        for (var i = 0; i < to.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / to.Length);
            float x = 0.5f + cos / 2, y = 0.5f + sin / 2;
            to[i] = new(
                System.Numerics.Vector3.Transform(new(area.x + x * area.width, area.y + y * area.height, 0), painter.Matrix),
                new(uv.x + x * uv.width, uv.Top - y * uv.height),
                packed);
        }
    }

    private static Rect Fitted(Vector2 size, Rect area)
    {
        var scale = MathF.Min(area.width / size.x, area.height / size.y);
        float width = size.x * scale, height = size.y * scale;
        return new(area.x + (area.width - width) / 2, area.y + (area.height - height) / 2, width, height);
    }

    private static void DrawTiled(Painter painter, Sprite sprite, Rect area, Color color)
    {
        // More tiles than that are no pattern any more.
        const int Most = 100;
        var size = new Vector2(MathF.Max(sprite.Size.x, area.width / Most), MathF.Max(sprite.Size.y, area.height / Most));
        var uv = sprite.Uv;
        for (var row = 0; row < Most && row * size.y < area.height; row++)
        {
            var top = area.Top - row * size.y;
            var height = MathF.Min(size.y, top - area.y);
            for (var column = 0; column < Most && column * size.x < area.width; column++)
            {
                var left = area.x + column * size.x;
                var width = MathF.Min(size.x, area.Right - left);
                painter.Picture(
                    sprite.Texture,
                    new(left, top - height, width, height),
                    new(uv.x, uv.y, uv.width * width / size.x, uv.height * height / size.y),
                    color);
            }
        }
    }

    private void DrawFilled(Painter painter, Sprite? sprite, Rect area, Color color)
    {
        if (Amount <= 0)
            return;
        var texture = sprite?.Texture ?? Painter.White;
        var uv = sprite?.Uv ?? new(0, 0, 1, 1);
        if (Fill >= Fill.Clockwise)
        {
            var sweep = FillSweep * Amount * (Fill == Fill.Clockwise ? 1 : -1);
            Sector.Draw(painter, texture, area, uv, FillCenter, FillStart, sweep, color);
            return;
        }

        var part = area;
        if (Fill is Fill.ToRight or Fill.ToLeft)
            part.width *= Amount;
        else
            part.height *= Amount;
        if (Fill == Fill.ToLeft)
            part.x = area.Right - part.width;
        else if (Fill == Fill.ToBottom)
            part.y = area.Top - part.height;

        if (sprite is not null && sprite.Border != default)
        {
            // A bar with round ends keeps them however short it is.
            painter.NineSlice(sprite, part, color);
            return;
        }
        painter.Picture(texture, part, new(
            uv.x + (part.x - area.x) / area.width * uv.width,
            uv.y + (area.Top - part.Top) / area.height * uv.height,
            part.width / area.width * uv.width,
            part.height / area.height * uv.height), color);
    }
}

public enum ImageKind
{
    /// <summary>Over the whole rectangle. A sprite with borders keeps its corners.</summary>
    Stretched,
    /// <summary>Repeated in its own size.</summary>
    Tiled,
    /// <summary>As much of it as <see cref="Image.Amount"/> says.</summary>
    Filled,
    /// <summary>Only what lies in the ellipse within the rectangle: heads in rings.</summary>
    Round,
}

/// <summary>The way in which a filled picture grows.</summary>
public enum Fill
{
    ToRight,
    ToLeft,
    ToTop,
    ToBottom,
    /// <summary>Like the hand of a clock, from <see cref="Image.FillStart"/> around <see cref="Image.FillCenter"/>.</summary>
    Clockwise,
    Counterclockwise,
}

/// <summary>A texture as it is: what a camera draws, pictures from the network.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set; }

    /// <summary>The part that is shown, 0 to 1 from the top left.</summary>
    public Rect Uv { get; set; } = new(0, 0, 1, 1);

    protected internal override void Draw(Painter painter, Rect area, Color color) =>
        painter.Picture(Texture.Alive() ?? Painter.White, area, Uv, color);
}
