namespace Engine;

/// <summary>
/// A picture behind everything that stands. It keeps to the horizon and covers the far end of the ground, into which its
/// lower edge fades. Lengths are pixels of a screen 1080 high.
/// </summary>
public sealed class Sky : Drawable, IColored
{
    public Sky() => Material.Queue = 2100;

    [Authored(Main = true)]
    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>How far its lower edge lies below the horizon.</summary>
    public float BelowHorizon { get; set; } = 110;

    public float Fade { get; set; } = 90;

    /// <summary>Degrees by which it has turned to the left. All around it there is the same picture again.</summary>
    public float Turn { get; set; }

    public void Show(SkyMaterial material) => (Sprite, Color) = (material.Sprite, material.Color);

    protected internal override void Draw(Painter painter, Camera camera)
    {
        if (Sprite is null)
            return;
        var area = camera.Area;
        var pixel = area.height / 1080;
        var ahead = camera.Transform.Forward;
        var horizon = camera.ToScreen(camera.Transform.Position + new Vector3(ahead.x, 0, ahead.z).Normalized * 1000).y;
        var bottom = horizon - BelowHorizon * pixel;
        // It covers the whole width, and all above.
        var width = MathF.Max(area.width, Sprite.Size.x * (area.Top - bottom) / Sprite.Size.y);
        var height = Sprite.Size.y * width / Sprite.Size.x;
        var left = area.Center.x - width / 2;
        var fade = MathF.Min(Fade * pixel / height, 1);

        var color = painter.Tint(Color);
        var uv = Sprite.Uv;
        var turned = Turn / 360 - MathF.Floor(Turn / 360);
        Quads(-turned);
        if (turned > 0)
            Quads(1 - turned);

        void Quads(float shift)
        {
            var to = painter.Quads(Sprite.Texture, 2);
            Row(to, shift, 0, 1 - fade, color, color);
            Row(to[4..], shift, 1 - fade, 1, color, color & 0xFFFFFF);
        }

        void Row(Span<Vertex> to, float shift, float from, float until, uint above, uint below)
        {
            to[0] = Corner(shift, 0, from, above);
            to[1] = Corner(shift, 1, from, above);
            to[2] = Corner(shift, 1, until, below);
            to[3] = Corner(shift, 0, until, below);
        }

        Vertex Corner(float shift, float across, float down, uint color) => new(
            camera.ToWorld(new(left + (shift + across) * width, bottom + (1 - down) * height, 1)),
            new(uv.x + across * uv.width, uv.y + down * uv.height),
            color);
    }
}

/// <summary>How a sky looks, as a file of its own (.mat), so that one place has several: by day, in the evening.</summary>
public sealed class SkyMaterial : Asset
{
    [Authored(Main = true)]
    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;
}
