namespace Engine;

/// <summary>Shows how much there is of something.</summary>
public sealed class ProgressBar : Component
{
    /// <summary>0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            field = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            Show();
        }
    } = 1;

    /// <summary>Grows inside its parent, from one side to the other.</summary>
    public RectTransform? Fill
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>The side where nothing is.</summary>
    public Side From { get; set; }

    protected internal override void OnWake() => Show();

    private void Show() => BarFill.Stretch(Fill, From, Value);
}

/// <summary>Shows a share of the way along one axis by tying rectangles to points of their parents.</summary>
internal static class BarFill
{
    /// <summary>Lets <paramref name="part"/> reach from the beginning to <paramref name="share"/>. A filled picture does that itself.</summary>
    public static void Stretch(RectTransform? part, Side from, float share)
    {
        if (part is null)
            return;
        if (part.Owner.Get<Image>() is { Kind: ImageKind.Filled } image)
            image.Amount = share;
        else
            Span(part, from, 0, share);
    }

    public static void Span(RectTransform? part, Side from, float start, float end)
    {
        if (part is null)
            return;
        var axis = from is Side.Left or Side.Right ? Axis.X : Axis.Y;
        if (from is Side.Right or Side.Top)
            (start, end) = (1 - end, 1 - start);
        part.AnchorMin = part.AnchorMin.With(axis, start);
        part.AnchorMax = part.AnchorMax.With(axis, end);
    }

    /// <summary>How far from the beginning a point of the window lies in <paramref name="area"/>, 0 to 1.</summary>
    public static float ShareAt(RectTransform area, Side from, Vector2 pixels)
    {
        var point = Canvas.PointIn(area, pixels);
        var room = area.Local;
        var share = from is Side.Left or Side.Right
            ? (point.x - room.x) / MathF.Max(room.width, 1e-5f)
            : (point.y - room.y) / MathF.Max(room.height, 1e-5f);
        return Math.Clamp(from is Side.Right or Side.Top ? 1 - share : share, 0, 1);
    }
}
