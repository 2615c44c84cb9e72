using K7.BattleSystem;
using KXProtoBuf;

namespace K7.BattleGUI.BattleGrid;

/// <summary>The cells of the field, as the screen asks for them. The battle reads the same file.</summary>
public sealed class BattleBoxHelperClient
{
    public const float SIZE_X = 0.667f, SIZE_Y = 0.667f;

    private const string Grid = "Assets/BuildSource/Battle/BattleBox/BattleTest_BattleBox.bytes";

    private List<CellInfo> cells = [];

    public static BattleBoxHelperClient I { get; } = new();

    public int MinRow { get; private set; }
    public int MaxRow { get; private set; }
    public int MinColumn { get; private set; }
    public int MaxColumn { get; private set; }

    /// <summary>Reads the cells, once.</summary>
    public void Init()
    {
        if (cells.Count > 0)
            return;
        if (Solo<IBattleAssetSource>.One?.LoadField(Grid) is not { } file)
        {
            Mini.Error("BattleTest_BattleBox.bytes不存在！");
            return;
        }
        cells = DirectProtoBufTools.Deserialize<List<CellInfo>>(file) ?? [];
        foreach (var cell in cells)
        {
            (MinColumn, MaxColumn) = (Math.Min(MinColumn, cell.Point.X), Math.Max(MaxColumn, cell.Point.X));
            (MinRow, MaxRow) = (Math.Min(MinRow, cell.Point.Y), Math.Max(MaxRow, cell.Point.Y));
        }
    }

    public List<CellInfo> GetCells(bool onlyMainPoint) => onlyMainPoint ? Where(static _ => true, true) : cells;

    public List<CellInfo> GetCells(Vec2 originPoint, float range, bool onlyMainPoint) =>
        Where(cell => originPoint.GetDistance(cell.Point) <= range, onlyMainPoint);

    /// <summary>Around the middle of the field.</summary>
    public List<CellInfo> GetCenterCells(float range, bool onlyMainPoint) => GetCells(Centre, range, onlyMainPoint);

    public CellInfo? GetCenterCell() => GetCell(Centre);

    /// <summary>
    /// Those of the row or column that both share, on the side of <paramref name="tagPoint"/> where <paramref name="originPoint"/> lies;
    /// the origin alone when they share none.
    /// </summary>
    public List<CellInfo> GetDirecCells(Vec2 originPoint, Vec2 tagPoint, float range, bool onlyMainPoint)
    {
        var (sameColumn, sameRow) = (tagPoint.X == originPoint.X, tagPoint.Y == originPoint.Y);
        if (range < 3 || (!sameColumn && !sameRow))
            return Where(cell => cell.Point.Equals(originPoint), onlyMainPoint);
        return Where(
            cell => tagPoint.GetDistance(cell.Point) <= range && (sameColumn
                ? cell.Point.X == tagPoint.X && (tagPoint.Y < originPoint.Y ? cell.Point.Y > tagPoint.Y : cell.Point.Y < tagPoint.Y)
                : cell.Point.Y == tagPoint.Y && (tagPoint.X < originPoint.X ? cell.Point.X > tagPoint.X : cell.Point.X < tagPoint.X)),
            onlyMainPoint);
    }

    public List<CellInfo> GetCrossCells(Vec2 originPoint, float range, bool onlyMainPoint) => Where(
        cell => (cell.Point.X == originPoint.X || cell.Point.Y == originPoint.Y) && originPoint.GetDistance(cell.Point) <= range, onlyMainPoint);

    public List<CellInfo> GetColumns(bool isLeftSide, int columnCount, bool onlyMainPoint) => Where(
        cell => isLeftSide ? cell.Point.X < MinColumn + columnCount : cell.Point.X > MaxColumn - columnCount, onlyMainPoint);

    public List<CellInfo> GetRows(bool isUpSide, int rowCount, bool onlyMainPoint) => Where(
        cell => isUpSide ? cell.Point.Y < MinRow + rowCount : cell.Point.Y > MaxRow - rowCount, onlyMainPoint);

    public CellInfo? GetCell(Vec2 originPoint) => cells.Find(cell => cell.Point.Equals(originPoint));

    /// <summary>The cell under a place on the ground, of which <c>y</c> is the depth.</summary>
    public CellInfo? GetCell(Vector2 pos) => GetCell(new Vector3(pos.x, 0, pos.y));

    /// <summary>The cell under a place of the world.</summary>
    public CellInfo? GetCell(Vector3 place) => cells.Find(
        cell => Math.Abs(cell.Position.x - place.x) <= SIZE_X / 2 && Math.Abs(cell.Position.z - place.z) <= SIZE_Y / 2);

    private Vec2 Centre => Vec2.Get(MaxColumn / 2, MaxRow / 2);

    private List<CellInfo> Where(Predicate<CellInfo> test, bool onlyMain) => cells.FindAll(cell => (!onlyMain || cell.IsMain) && test(cell));
}
