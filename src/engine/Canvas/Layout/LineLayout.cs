namespace Engine;

/// <summary>Children one after the other.</summary>
public abstract class LineLayout : LayoutGroup
{
    private protected abstract Axis Line { get; }

    /// <summary>Between two children.</summary>
    public float Spacing { get; set => Arrange(ref field, value); }

    /// <summary>Children get the size that their texts, groups and <see cref="LayoutElement"/>s ask for. Without this they keep their own.</summary>
    public bool FitWidth { get; set => Arrange(ref field, value); }

    /// <inheritdoc cref="FitWidth"/>
    public bool FitHeight { get; set => Arrange(ref field, value); }

    /// <summary>The children share all the room: in size together with <see cref="FitWidth"/>, else by standing further apart.</summary>
    public bool ExpandWidth { get; set => Arrange(ref field, value); }

    /// <inheritdoc cref="ExpandWidth"/>
    public bool ExpandHeight { get; set => Arrange(ref field, value); }

    private protected override Wish MeasureItems(Axis axis)
    {
        var all = default(Wish);
        foreach (var item in Items)
        {
            var (wish, _) = Ask(item, axis);
            all = axis == Line
                ? new(all.Min + wish.Min, all.Preferred + wish.Preferred, all.Flexible + wish.Flexible)
                : new(MathF.Max(all.Min, wish.Min), MathF.Max(all.Preferred, wish.Preferred), MathF.Max(all.Flexible, wish.Flexible));
        }
        var gaps = axis == Line ? Gaps : 0;
        return all with { Min = all.Min + gaps, Preferred = all.Preferred + gaps };
    }

    internal override void ArrangeItems(Axis axis)
    {
        if (axis == Line)
            Queue(axis);
        else
            LineUp(axis);
    }

    private void Queue(Axis axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        foreach (var item in Items)
        {
            var (wish, _) = Ask(item, axis);
            min += wish.Min;
            preferred += wish.Preferred;
            flexible += wish.Flexible;
        }
        var room = Room(axis) - Gaps;
        var squeeze = room >= preferred || preferred <= min ? 1 : Math.Clamp((room - min) / (preferred - min), 0, 1);
        var share = flexible > 0 ? MathF.Max(0, room - preferred) / flexible : 0;

        var taken = min + (preferred - min) * squeeze;
        var start = share > 0 ? 0 : (room - taken) * Before(axis);
        foreach (var item in Items)
        {
            var (wish, resize) = Ask(item, axis);
            var slot = wish.Min + (wish.Preferred - wish.Min) * squeeze + wish.Flexible * share;
            if (resize)
                item.Resize(axis, slot);
            Place(item, axis, start + (slot - item.SizeNow.Along(axis)) * Before(axis));
            start += slot + Spacing;
        }
    }

    private void LineUp(Axis axis)
    {
        var room = Room(axis);
        foreach (var item in Items)
        {
            var (wish, resize) = Ask(item, axis);
            if (resize)
                item.Resize(axis, MathF.Max(wish.Min, wish.Flexible > 0 ? room : MathF.Min(wish.Preferred, room)));
            Place(item, axis, (room - item.SizeNow.Along(axis)) * Before(axis));
        }
    }

    private float Gaps => MathF.Max(0, Items.Count - 1) * Spacing;

    /// <summary>What a child is to get, and whether it is to be given that as its size.</summary>
    private (Wish Wish, bool Resize) Ask(RectTransform item, Axis axis)
    {
        var (fit, expand) = axis == Axis.X ? (FitWidth, ExpandWidth) : (FitHeight, ExpandHeight);
        var asked = fit ? item.Layout.Wish(axis) : null;
        var resize = fit && (asked is not null || expand);
        var own = item.SizeNow.Along(axis);
        var wish = asked ?? (resize ? default : new Wish(own, own));
        return (expand ? wish with { Flexible = MathF.Max(1, wish.Flexible) } : wish, resize);
    }
}

/// <summary>Children side by side, from the left.</summary>
public sealed class HorizontalLayout : LineLayout
{
    private protected override Axis Line => Axis.X;
}

/// <summary>Children one below the other, from the top.</summary>
public sealed class VerticalLayout : LineLayout
{
    private protected override Axis Line => Axis.Y;
}
