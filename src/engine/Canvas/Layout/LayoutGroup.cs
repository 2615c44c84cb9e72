namespace Engine;

/// <summary>
/// Puts its object's active children into their places whenever their number, their sizes or its own size change. What
/// moves a child afterwards, a tween for instance, is left alone until then.
/// </summary>
public abstract class LayoutGroup : CanvasComponent
{
    private protected readonly List<RectTransform> Items = [];

    public Edges Padding { get; set => Arrange(ref field, value); }

    /// <summary>Where the children stand when there is more room than they take.</summary>
    public Align Across { get; set => Arrange(ref field, value); }

    /// <inheritdoc cref="Across"/>
    public Align Down { get; set => Arrange(ref field, value); }

    /// <summary>Children that are switched off keep their places, too.</summary>
    internal bool KeepsPlaces { get; set => Arrange(ref field, value); }

    internal sealed override Wish? Measure(Axis axis)
    {
        Items.Clear();
        var children = Rect.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is RectTransform { Owner: { Destroyed: false } child } rect && (child.Active || KeepsPlaces)
                && child.Get<LayoutElement>() is not { Ignore: true, Enabled: true })
                Items.Add(rect);
        }
        var wish = MeasureItems(axis);
        var padding = axis == Axis.X ? Padding.Across : Padding.Down;
        return wish with { Min = wish.Min + padding, Preferred = wish.Preferred + padding };
    }

    /// <summary>What <see cref="Items"/> ask for together.</summary>
    private protected abstract Wish MeasureItems(Axis axis);

    /// <summary>Gives <see cref="Items"/> their sizes and places along one axis; first all of x, then all of y.</summary>
    internal abstract void ArrangeItems(Axis axis);

    private protected float Room(Axis axis) =>
        Rect.SizeNow.Along(axis) - (axis == Axis.X ? Padding.Across : Padding.Down);

    /// <summary>The share of the free room that lies before the children, seen from the left or from the top.</summary>
    private protected float Before(Axis axis) => (int)(axis == Axis.X ? Across : Down) / 2f;

    /// <summary>Moves an item to its distance from the padded left side or top.</summary>
    private protected void Place(RectTransform item, Axis axis, float start)
    {
        var low = axis == Axis.X
            ? Padding.Left + start
            : Rect.SizeNow.y - Padding.Top - start - item.SizeNow.y;
        World.Layout.Place(item, axis, low);
    }
}
