namespace K7.BattleSystem;

/// <summary>A field as authors write it: a grid of cells, maybe with holes.</summary>
public sealed class BattleFieldRule
{
    private const int Block = 3;

    public int Columns;
    public int Rows;
    public float CellSize;
    public float OriginX;
    public float OriginZ;

    /// <summary>Cells that are missing: [3, 4].</summary>
    public List<int[]> Holes = [];

    public static BattleFieldRule Read(string text) => YamlRecords.Read<BattleFieldRule>(text)!;

    /// <summary>By columns, from the first row on.</summary>
    public List<CellInfo> ToCells()
    {
        var cells = new List<CellInfo>(Columns * Rows);
        for (var x = 0; x < Columns; x++)
        {
            for (var y = 0; y < Rows; y++)
            {
                if (Holes.Exists(hole => hole[0] == x && hole[1] == y))
                    continue;
                cells.Add(new()
                {
                    Point = new(x, y),
                    Position = new(OriginX + x * CellSize, 0, OriginZ + y * CellSize),
                    IsMain = x % Block == 1 && y % Block == 1,
                });
            }
        }
        return cells;
    }
}
