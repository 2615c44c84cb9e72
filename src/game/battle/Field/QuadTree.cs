namespace K7.BattleSystem;

/// <summary>What lies in an area.</summary>
public sealed class QuadTree(Rect area)
{
    private readonly List<QTreeObject> items = [];

    public Rect Area => area;

    public void Add(QTreeObject item) => items.Add(item);

    public IEnumerable<QTreeObject> Find(Rect where) => items.Where(item => item.Rect.Touches(where));
}

/// <summary>Something on the field that covers a rectangle.</summary>
public sealed class QTreeObject(float x, float y, float width, float height)
{
    public Rect Rect { get; } = new(x, y, width, height);
}
