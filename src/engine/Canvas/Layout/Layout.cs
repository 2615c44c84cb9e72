namespace Engine;

/// <summary>
/// Arranges what changed on the canvases: before the frame is drawn, and as soon as somebody reads a place or a size that
/// may depend on a change. First all widths from the parts to the whole, then from the whole to the parts; then the
/// heights, which depend on the widths where text is wrapped.
/// </summary>
public sealed class Layout : WorldSystem
{
    private readonly List<RectTransform> again = [];
    private readonly List<(RectTransform Item, RectTransform Group)> inMotion = [];
    private bool isSettling;

    /// <summary>Something somewhere was unsettled.</summary>
    internal bool Pending { get; set; }

    /// <summary>How often anything had to be arranged.</summary>
    public int Rounds { get; private set; }

    public override Stage Stage => Stage.Layout;

    public override void Step()
    {
        for (var i = inMotion.Count - 1; i >= 0; i--)
        {
            var (item, group) = inMotion[i];
            if (!item.Owner.Destroyed && IsMoving(item))
                continue;
            inMotion.RemoveAt(i);
            group.Unsettle();
        }
        Settle();
    }

    internal void Settle()
    {
        // Whoever arranges reads places, too, as they stand.
        if (isSettling)
            return;
        isSettling = true;
        try
        {
            // Proportions may turn a new height into a new width; two rounds end that, and nothing may go on for ever.
            for (var round = 0; Pending && round < 4; round++)
                SettleAll();
        }
        finally
        {
            isSettling = false;
        }
    }

    private void SettleAll()
    {
        Pending = false;
        foreach (var canvas in World.Canvases.All)
        {
            if (!canvas.IsRoot)
                continue;
            canvas.FitScreen();
            Settle(canvas.Rect);
        }
    }

    internal void Rebuild(RectTransform at)
    {
        Forget(at);
        var top = at;
        while (top.Parent is RectTransform parent)
            top = parent;
        Settle(top);
        Settle();

        static void Forget(RectTransform at)
        {
            at.Unsettle();
            for (var i = 0; i < at.Children.Count; i++)
            {
                if (at.Children[i] is RectTransform child)
                    Forget(child);
            }
        }
    }

    /// <summary>Puts an item where its group wants it. One that a tween is moving gets there when that has ended, if the place is a new one.</summary>
    internal void Place(RectTransform item, Axis axis, float start)
    {
        var isNew = item.Layout.TakePlace(axis, start);
        if (!IsMoving(item))
            item.Place(axis, start);
        else if (isNew && item.Parent is RectTransform group)
            inMotion.Add((item, group));
    }

    private void Settle(RectTransform top)
    {
        if (top.Layout.Settled && top.SizeNow == top.Layout.Size)
            return;
        Rounds++;
        for (var axis = Axis.X; axis <= Axis.Y; axis++)
        {
            Measure(top, axis);
            Arrange(top, axis);
        }
        foreach (var one in again)
            one.Unsettle();
        again.Clear();
    }

    private static void Measure(RectTransform at, Axis axis)
    {
        if (at.Layout.Settled)
            return;
        for (var i = 0; i < at.Children.Count; i++)
        {
            if (at.Children[i] is RectTransform { Owner: { Active: true, Destroyed: false } } child)
                Measure(child, axis);
        }

        Wish? wish = null;
        LayoutElement? own = null;
        var fits = false;
        var components = at.Owner.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not CanvasComponent { Enabled: true, Destroyed: false } component)
                continue;
            if (component is LayoutElement element)
                own = element;
            else if (component is FitToContent fit)
                fits |= fit.Covers(axis);
            else if (component is KeepAspect aspect)
                Shape(at, aspect, axis);
            else if (component.Measure(axis) is { } asked)
                wish = wish is { } other
                    ? new(MathF.Max(other.Min, asked.Min), MathF.Max(other.Preferred, asked.Preferred), MathF.Max(other.Flexible, asked.Flexible))
                    : asked;
        }
        if (own is not null)
            wish = own.Over(wish, axis);

        if (axis == Axis.X)
            at.Layout.Across = wish;
        else
            at.Layout.Up = wish;
        if (fits && wish is { } fitting)
            at.Resize(axis, fitting.Preferred);
    }

    private void Arrange(RectTransform at, Axis axis)
    {
        var aspect = at.Owner.Get<KeepAspect>() is { Enabled: true } found ? found : null;
        if (aspect is not null)
            Shape(at, aspect, axis);

        var size = at.SizeNow;
        if (at.Layout.Settled && size.Along(axis) == at.Layout.Size.Along(axis))
            return;
        at.Layout.Settled = false;
        if (at.Owner.Get<LayoutGroup>() is { Enabled: true } group)
            group.ArrangeItems(axis);
        for (var i = 0; i < at.Children.Count; i++)
        {
            if (at.Children[i] is RectTransform { Owner: { Active: true, Destroyed: false } } child)
                Arrange(child, axis);
        }
        at.Layout.Size = at.Layout.Size.With(axis, size.Along(axis));
        if (axis == Axis.X)
            return;
        at.Layout.Settled = true;
        if (aspect?.Length(Axis.X) is { } width && MathF.Abs(width - size.x) > 0.01f)
            again.Add(at);
    }

    private static void Shape(RectTransform at, KeepAspect aspect, Axis axis)
    {
        if (aspect.Length(axis) is { } length)
            at.Resize(axis, length);
    }

    private bool IsMoving(RectTransform item) => World.System<Tweens>().AreMoving(item);
}

/// <summary>What the layout remembers of a rectangle.</summary>
internal struct LayoutState
{
    /// <summary>Nothing in it changed since it was arranged.</summary>
    public bool Settled;

    /// <summary>The size for which it was arranged.</summary>
    public Vector2 Size;

    /// <summary>What it asks for along each axis; null when it has no wishes.</summary>
    public Wish? Across, Up;

    /// <summary>Where its group wants it: the distances from the left and lower side of the group.</summary>
    private float? left, bottom;

    public readonly Wish? Wish(Axis axis) => axis == Axis.X ? Across : Up;

    /// <summary>Notes the place along one axis; false when it is the same as before.</summary>
    public bool TakePlace(Axis axis, float start)
    {
        ref var place = ref left;
        if (axis == Axis.Y)
            place = ref bottom;
        var isNew = place != start;
        place = start;
        return isNew;
    }
}

/// <summary>
/// The room that something on a canvas asks for along one axis: never less than <paramref name="Min"/>, best
/// <paramref name="Preferred"/>, and of what is left over a share as large as <paramref name="Flexible"/>.
/// </summary>
public readonly record struct Wish(float Min, float Preferred, float Flexible = 0);

internal enum Axis { X, Y }

internal static class AxisExtensions
{
    public static float Along(this Vector2 v, Axis axis) => axis == Axis.X ? v.x : v.y;
    public static Vector2 With(this Vector2 v, Axis axis, float value) => axis == Axis.X ? new(value, v.y) : new(v.x, value);
}
