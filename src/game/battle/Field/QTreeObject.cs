namespace K7.BattleSystem;

/// <summary>Something on the field that covers a rectangle.</summary>
public sealed class QTreeObject(float x, float y, float width, float height)
{
    public Rect Rect { get; } = new(x, y, width, height);
}
