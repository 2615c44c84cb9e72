namespace Engine;

/// <summary>Children in cells of one size, row by row.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 Cell { get; set => Arrange(ref field, value); } = new(100, 100);
    public Vector2 Spacing { get; set => Arrange(ref field, value); }

    /// <summary>How many cells stand side by side; 0 takes as many as there is room for.</summary>
    public int Columns { get; set => Arrange(ref field, value); }

    /// <summary>With a number of rows the children fill column after column.</summary>
    public int Rows { get; set => Arrange(ref field, value); }

    private protected override Wish MeasureItems(Axis axis)
    {
        if (axis == Axis.Y)
            return Fixed(Count().Rows, axis);
        if (Rows > 0 || Columns > 0)
            return Fixed(Count().Columns, axis);
        var square = (int)MathF.Ceiling(MathF.Sqrt(Items.Count));
        return new(Length(Math.Min(1, Items.Count), axis), Length(square, axis));

        Wish Fixed(int cells, Axis axis) => new(Length(cells, axis), Length(cells, axis));
    }

    internal override void ArrangeItems(Axis axis)
    {
        var (columns, rows) = Count();
        var start = (Room(axis) - Length(axis == Axis.X ? columns : rows, axis)) * Before(axis);
        var step = Cell.Along(axis) + Spacing.Along(axis);
        for (var i = 0; i < Items.Count; i++)
        {
            var (column, row) = Rows > 0 ? (i / rows, i % rows) : (i % columns, i / columns);
            Items[i].Resize(axis, Cell.Along(axis));
            Place(Items[i], axis, start + step * (axis == Axis.X ? column : row));
        }
    }

    private (int Columns, int Rows) Count()
    {
        var count = Items.Count;
        if (Rows > 0)
            return (Up(count, Rows), Math.Min(count, Rows));
        var columns = Columns;
        if (columns <= 0)
        {
            var step = Cell.x + Spacing.x;
            // A hair's breadth more, so that rounding doesn't push the last one out of a room that fits exactly.
            columns = step > 0 ? (int)Math.Clamp((Room(Axis.X) + Spacing.x + 0.001f) / step, 1, 10_000) : 1;
        }
        return (Math.Min(count, columns), Up(count, columns));

        static int Up(int count, int by) => (int)((count + (long)by - 1) / by);
    }

    private float Length(int cells, Axis axis) =>
        cells * Cell.Along(axis) + MathF.Max(0, cells - 1) * Spacing.Along(axis);
}
