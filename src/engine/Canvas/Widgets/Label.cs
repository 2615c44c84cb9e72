namespace Engine;

/// <summary>A text, with or without tags such as &lt;color=red&gt;.</summary>
public class Label : Graphic
{
    private readonly TextBlock block = new();
    private TextStyle style = new();

    public Label() => BlocksPointer = false;

    [Authored(Main = true)]
    public string Text
    {
        get => block.Text;
        set
        {
            Shown = int.MaxValue;
            if (block.Text == value)
                return;
            block.Text = value ?? "";
            Unsettle();
        }
    }

    /// <summary>Off, tags are shown as they are written: for what players type.</summary>
    public bool HasMarkup
    {
        get => block.HasMarkup;
        set
        {
            block.HasMarkup = value;
            Unsettle();
        }
    }

    /// <inheritdoc cref="TextBlock.HasTagColors"/>
    public bool HasTagColors { get => block.HasTagColors; set => block.HasTagColors = value; }

    public TextStyle Style
    {
        get => style;
        set
        {
            // A colour takes no room.
            var isSameSize = style with { Color = value.Color, Outline = value.Outline } == value;
            block.Style = style = value;
            if (!isSameSize)
                Unsettle();
        }
    }

    /// <summary>The colour of its style.</summary>
    [NotAuthored]
    public override Color Color
    {
        get => style.Color;
        set => Style = style with { Color = value };
    }

    /// <summary>How many characters are shown, tags not counted. A new text is shown whole.</summary>
    [NotAuthored]
    public int Shown { get; set; } = int.MaxValue;

    /// <summary>How many characters there are, tags not counted.</summary>
    public int Length => block.Length;

    /// <summary>What the text takes in its present width.</summary>
    public Vector2 TextSize => Block.Size;

    /// <summary>Shows nothing outside the rectangle, however far the text was moved.</summary>
    internal bool IsClipped { get; set; }

    /// <summary>The text as it lies in the rectangle now.</summary>
    internal TextBlock Block
    {
        get
        {
            block.Area = Rect.Local;
            return block;
        }
    }

    internal override Wish? Measure(Axis axis) =>
        axis == Axis.X ? new(0, block.NaturalSize.x) : new(0, block.HeightFor(Rect.SizeNow.x));

    protected internal override void Draw(Painter painter, Rect area, Color color)
    {
        block.Area = area;
        if (block.Style.Color != color)
            block.Style = style with { Color = color };
        var clip = painter.Clip;
        if (IsClipped)
            painter.ClipTo(Rect.Local);
        block.Draw(painter, Shown);
        painter.Clip = clip;
    }
}
