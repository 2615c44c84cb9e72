namespace K7.BattleSystem;

/// <summary>The cells on which roles can stand.</summary>
public sealed class BattleGridHelper(BattleInstance battle) : BattleSystemBase(battle)
{
    /// <summary>Half a cell, and a little more, so that there are no gaps between two.</summary>
    private const float HalfCell = 0.3335f;

    private const int MAX_POINT_DISTANCE = 20;

    private static readonly (int X, int Y)[] sides = [(0, 1), (1, 0), (0, -1), (-1, 0)];
    private static readonly Lazy<List<Vec2>[]> nearPoints = new(() =>
        [.. Enumerable.Range(0, MAX_POINT_DISTANCE).Select(distance => GenerateNearPointsMap(Vec2.Get(0, 0), distance))]);

    private readonly Dictionary<(int, int), List<CellInfo>> places = [];
    private List<CellInfo> cells = [];

    public void InitMap(List<CellInfo> cells)
    {
        this.cells = cells;
        foreach (var cell in cells)
        {
            // The places that a cell reaches into, so that a point has to look into its own alone.
            for (var x = Place(cell.Position.x - HalfCell); x <= Place(cell.Position.x + HalfCell); x++)
            {
                for (var z = Place(cell.Position.z - HalfCell); z <= Place(cell.Position.z + HalfCell); z++)
                {
                    if (!places.TryGetValue((x, z), out var here))
                        places.Add((x, z), here = []);
                    here.Add(cell);
                }
            }
        }
    }

    public List<CellInfo> GetAllCells() => cells;

    /// <summary>Null beside the grid.</summary>
    public CellInfo? GetCell(Vector2 pos)
    {
        if (!places.TryGetValue((Place(pos.x), Place(pos.y)), out var here))
            return null;
        foreach (var cell in here)
        {
            if (MathF.Abs(cell.Position.x - pos.x) <= HalfCell && MathF.Abs(cell.Position.z - pos.y) <= HalfCell)
                return cell;
        }
        return null;
    }

    public CellInfo? GetCell(Vector3 posVec3) => GetCell(new Vector2(posVec3.x, posVec3.z));

    public CellInfo? GetNearestCell(Vector3 at) => cells.MinBy(cell => (cell.Position - at).LengthSquared);

    public static int GetPointHash(Vec2 point) => point.Y + point.X * 10000;

    /// <summary>The cells around (0, 0) that are at most so many steps away, the nearest first.</summary>
    public static List<Vec2> GetNearPoints(int distance) => nearPoints.Value[distance];

    public static List<Vec2> GenerateNearPointsMap(Vec2 point, int maxDist)
    {
        var found = new List<Vec2> { point };
        var costs = new Dictionary<int, int> { [GetPointHash(point)] = 0 };
        for (var i = 0; i < found.Count; i++)
        {
            var cost = costs[GetPointHash(found[i])] + 1;
            if (cost > maxDist)
                break;
            foreach (var (x, y) in sides)
            {
                var next = Vec2.Get(found[i].X + x, found[i].Y + y);
                if (costs.TryAdd(GetPointHash(next), cost))
                    found.Add(next);
            }
        }
        return found;
    }

    private static int Place(float at) => (int)MathF.Floor(at);
}
