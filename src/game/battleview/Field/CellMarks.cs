using K7.BattleGUI.BattleIndicator;

namespace K7.BattleGUI.BattleGrid;

/// <summary>The places of the field that are offered to the player, with a mark on each of their cells.</summary>
internal sealed class CellMarks
{
    /// <summary>How far beside the field one still points at it.</summary>
    private const float MapBorderSide = 2;

    private readonly Dictionary<Vec2, BattlePointIndicator> marks = [];
    private Rect field, offered;

    /// <summary>Begins on another field, where nothing is offered yet.</summary>
    /// <param name="main">The cells that can have a mark.</param>
    public void Make(List<CellInfo> all, List<CellInfo> main, BattlePointIndicator template, Transform canvas)
    {
        foreach (var old in marks.Values)
            old.Alive()?.Owner.Destroy();
        marks.Clear();
        foreach (var cell in main)
        {
            var mark = template.Instantiate(canvas);
            mark.Transform.Position = cell.Position;
            mark.SetState(IndicatorState.Hide);
            marks.Add(cell.Point, mark);
        }
        field = Around(all, MapBorderSide);
    }

    /// <summary>These, and no others.</summary>
    public void Offer(List<CellInfo> cells)
    {
        foreach (var mark in marks.Values)
            mark.SetState(IndicatorState.Hide);
        foreach (var cell in cells)
            if (marks.TryGetValue(cell.Point, out var mark))
                mark.SetState(IndicatorState.Normal);
        offered = Around(cells, 1);
    }

    public bool IsOnField(Vector3 point) => field.Contains(new(point.x, point.z));
    public bool IsOffered(Vector3 point) => offered.Contains(new(point.x, point.z));

    /// <summary>The nearest place that is offered.</summary>
    public Vector3 Within(Vector3 point) => new(Math.Clamp(point.x, offered.x, offered.Right), 0, Math.Clamp(point.z, offered.y, offered.Top));

    private static Rect Around(List<CellInfo> cells, float border)
    {
        if (cells.Count == 0)
            return default;
        var (left, back) = (cells.Min(static cell => cell.Position.x) - border, cells.Min(static cell => cell.Position.z) - border);
        return new(left, back, cells.Max(static cell => cell.Position.x) + border - left, cells.Max(static cell => cell.Position.z) + border - back);
    }
}
