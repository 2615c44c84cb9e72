namespace Engine;

/// <summary>A texture as it is: what a camera draws, pictures from the network.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set; }

    /// <summary>The part that is shown, 0 to 1 from the top left.</summary>
    public Rect Uv { get; set; } = new(0, 0, 1, 1);

    protected internal override void Draw(Painter painter, Rect area, Color color) =>
        painter.Picture(Texture.Alive() ?? Painter.White, area, Uv, color);
}
