namespace Engine;

/// <summary>Says how much room its object wants from the group that holds it, over what its texts and groups ask for.</summary>
public sealed class LayoutElement : CanvasComponent
{
    /// <summary>The group neither counts nor moves this object.</summary>
    public bool Ignore { get; set => Arrange(ref field, value); }

    public float? MinWidth { get; set => Arrange(ref field, value); }
    public float? MinHeight { get; set => Arrange(ref field, value); }
    public float? Width { get; set => Arrange(ref field, value); }
    public float? Height { get; set => Arrange(ref field, value); }

    /// <summary>The element's share of the room that is left over, beside those of its neighbours.</summary>
    public float? FlexibleWidth { get; set => Arrange(ref field, value); }

    /// <inheritdoc cref="FlexibleWidth"/>
    public float? FlexibleHeight { get; set => Arrange(ref field, value); }

    internal Wish? Over(Wish? others, Axis axis)
    {
        var (min, preferred, flexible) = axis == Axis.X ? (MinWidth, Width, FlexibleWidth) : (MinHeight, Height, FlexibleHeight);
        if (min is null && preferred is null && flexible is null)
            return others;
        var other = others ?? default;
        var least = min ?? MathF.Min(other.Min, preferred ?? other.Min);
        return new(least, MathF.Max(least, preferred ?? other.Preferred), flexible ?? other.Flexible);
    }
}

/// <summary>Makes its object as large as its text or its group asks for: lists in scroll views, growing boxes.</summary>
public sealed class FitToContent : CanvasComponent
{
    public bool Width { get; set => Arrange(ref field, value); }
    public bool Height { get; set => Arrange(ref field, value); } = true;

    internal bool Covers(Axis axis) => axis == Axis.X ? Width : Height;
}
