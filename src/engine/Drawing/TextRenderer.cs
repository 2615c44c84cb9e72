using System.Numerics;

namespace Engine;

/// <summary>A text that stands in the world, around its object's place as its alignment says: left, middle or right of it.</summary>
public sealed class TextRenderer : Drawable, IColored
{
    private readonly TextBlock block = new() { Style = new() { Across = Align.Middle, Down = Align.Middle } };

    [Authored(Main = true)]
    public string Text { get => block.Text; set => block.Text = value ?? ""; }

    public TextStyle Style { get => block.Style; set => block.Style = value; }

    [NotAuthored]
    public Color Color { get => Style.Color; set => Style = Style with { Color = value }; }

    /// <summary>Where lines end, in the units of its size; 0 has no end.</summary>
    public float Width { get; set; }

    /// <summary>Units of its size to one unit of the world.</summary>
    public float PixelsPerUnit { get; set; } = 100;

    /// <summary>No light changes it, so that it can be read by night.</summary>
    public bool Glows { get; set; }

    /// <summary>Turns to each camera, whatever the object's own rotation.</summary>
    public bool FacesCamera { get; set; }

    /// <summary>How many times as large it will be in a moment, so that its letters are made for that size at once.</summary>
    [NotAuthored]
    public float Grows { get; set; } = 1;

    protected internal override void Draw(Painter painter, Camera camera)
    {
        var left = Style.Across switch { Align.Start => 0, Align.Middle => -Width / 2, _ => -Width };
        block.Area = new(left, 0, Width, 0);
        if (Glows)
            painter.Shade = painter.Shade.OfLamp;
        var place = FacesCamera ? Facing(camera) : Transform.Matrix;
        if (Grows != 1)
        {
            painter.Matrix = Matrix4x4.CreateScale(Grows / PixelsPerUnit) * place;
            block.Expect(painter);
            Grows = 1;
        }
        painter.Matrix = Matrix4x4.CreateScale(1 / PixelsPerUnit) * place;
        block.Draw(painter);
    }
}
