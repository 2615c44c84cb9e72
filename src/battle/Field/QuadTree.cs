using Engine;

namespace K7.BattleSystem;

/// <summary>Finds what lies in a part of the field without asking everybody.</summary>
/// <param name="area">Nothing beyond it is taken.</param>
public sealed class QuadTree(Rect? area = null)
{
    private const int MostInOne = 8;

    private readonly List<QTreeObject> items = [];
    private QuadTree[]? quarters;
    private Vector2 middle;

    public int Count { get; private set; }

    public bool Add(QTreeObject item)
    {
        if (area?.Touches(item.Rect) == false)
            return false;
        Count++;
        if (quarters is null && items.Count == MostInOne)
            Split();
        if (QuarterOf(item.Rect) is { } quarter)
            return quarter.Add(item);
        items.Add(item);
        return true;
    }

    public bool Remove(QTreeObject item)
    {
        if (!(QuarterOf(item.Rect)?.Remove(item) ?? items.Remove(item)))
            return false;
        Count--;
        return true;
    }

    /// <summary>Adds all that reach into a rectangle.</summary>
    public void Find(Rect where, List<QTreeObject> found)
    {
        foreach (var item in items)
        {
            if (item.Rect.Touches(where))
                found.Add(item);
        }
        for (var i = 0; i < quarters?.Length; i++)
        {
            var (right, above) = (i % 2 == 1, i > 1);
            if ((right ? where.Right > middle.x : where.x < middle.x) && (above ? where.Top > middle.y : where.y < middle.y))
                quarters[i].Find(where, found);
        }
    }

    /// <summary>Where the objects are, not in the middle of the area: a field without an end has nothing there.</summary>
    private void Split()
    {
        foreach (var item in items)
            middle += item.Rect.Center / items.Count;
        quarters = [new(), new(), new(), new()];
        for (var i = items.Count; --i >= 0;)
        {
            if (QuarterOf(items[i].Rect) is not { } quarter)
                continue;
            quarter.Add(items[i]);
            items.RemoveAt(i);
        }
    }

    /// <summary>The one that holds all of a rectangle; null for what lies across.</summary>
    private QuadTree? QuarterOf(Rect rect)
    {
        if (quarters is null || rect.x <= middle.x && rect.Right >= middle.x || rect.y <= middle.y && rect.Top >= middle.y)
            return null;
        return quarters[(rect.x > middle.x ? 1 : 0) + (rect.y > middle.y ? 2 : 0)];
    }
}
