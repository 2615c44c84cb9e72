namespace K7.BattleSystem;

/// <summary>What lies in an area.</summary>
public sealed class QuadTree(Rect area)
{
    private readonly List<QTreeObject> items = [];

    public Rect Area => area;

    public void Add(QTreeObject item) => items.Add(item);

    public IEnumerable<QTreeObject> Find(Rect where) => items.Where(item => item.Rect.Touches(where));
}
