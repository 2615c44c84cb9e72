namespace Engine;

/// <summary>Keeps the proportion of its object's sides.</summary>
public sealed class KeepAspect : CanvasComponent
{
    /// <summary>Width divided by height.</summary>
    public float Ratio { get; set => Arrange(ref field, value); } = 1;

    public AspectMode Mode { get; set => Arrange(ref field, value); }

    /// <summary>What one side has to be for the other as it is now; null without a sensible ratio.</summary>
    internal float? Length(Axis axis)
    {
        if (Ratio <= 0)
            return null;
        var (own, parent) = (Rect.SizeNow, (Rect.Parent as RectTransform)?.SizeNow ?? default);
        var width = Mode switch
        {
            AspectMode.HeightFollowsWidth => own.x,
            AspectMode.WidthFollowsHeight => own.y * Ratio,
            AspectMode.FitInParent => MathF.Min(parent.x, parent.y * Ratio),
            _ => MathF.Max(parent.x, parent.y * Ratio),
        };
        if (axis == Axis.X)
            return width;
        return Mode == AspectMode.WidthFollowsHeight ? own.y : width / Ratio;
    }
}

public enum AspectMode
{
    HeightFollowsWidth,
    WidthFollowsHeight,
    /// <summary>As large as fits into the parent.</summary>
    FitInParent,
    /// <summary>As small as still covers the parent: backgrounds.</summary>
    CoverParent,
}
