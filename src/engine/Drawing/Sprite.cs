namespace Engine;

/// <summary>A part of a texture, with what is needed to place and stretch it.</summary>
public sealed class Sprite : Asset
{
    public Sprite(Texture texture, Rect? area = null)
    {
        Texture = texture;
        Area = area ?? new(0, 0, texture.Width, texture.Height);
        Name = texture.Name;
    }

    public Texture Texture { get; }

    /// <summary>In pixels of the texture, y from its top down.</summary>
    public Rect Area { get; }

    public Vector2 Size => Area.Size;

    /// <summary>Its area as a part of the texture, 0 to 1 from the top left.</summary>
    public Rect Uv => new(Area.x / Texture.Width, Area.y / Texture.Height, Area.width / Texture.Width, Area.height / Texture.Height);

    /// <summary>Pixels at each side that keep their size when the picture is stretched.</summary>
    public Edges Border { get; set; }

    /// <summary>Pixels that are painted outside the rectangle it is drawn for, such as a shadow.</summary>
    public Edges Outset { get; set; }

    /// <summary>The point that stands where a <see cref="SpriteRenderer"/> stands, (0, 0) at the bottom left.</summary>
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

    /// <summary>How many pixels are one unit of the world. On a canvas a pixel is always a unit.</summary>
    public float PixelsPerUnit { get; set; } = 100;
}

/// <summary>A width for each side of a rectangle.</summary>
public record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public readonly float Across => Left + Right;
    public readonly float Down => Top + Bottom;
}
