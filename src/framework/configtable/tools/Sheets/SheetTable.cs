namespace KXFrameWork.XLS2XML;

/// <summary>A sheet as a table: its first row names the columns, everything below is text.</summary>
/// <param name="name">"main" for the first sheet of a workbook, for others their own.</param>
/// <param name="sheet">What the tab in the workbook says.</param>
public sealed class SheetTable(string name, string sheet)
{
    private readonly Dictionary<string, int> columns = [];

    /// <summary>Where each column stands in the sheet, and the other way round. All count from 0.</summary>
    private readonly List<int> places = [];
    private readonly Dictionary<int, int> placed = [];

    public string Name => name;
    public string Sheet => sheet;

    /// <summary>The file it is from, below the folder of workbooks.</summary>
    public string Workbook { get; internal set; } = "";

    public IReadOnlyCollection<string> Columns => columns.Keys;
    public List<SheetRow> Rows { get; } = [];

    public bool Has(string column) => columns.ContainsKey(column);

    internal void AddColumn(string column, int place)
    {
        if (!columns.TryAdd(column, places.Count))
            throw new FormatException(
                $"表[{sheet}]有两列都叫 [{column}]：{SheetPlace.ColumnName(places[columns[column]])}列和{SheetPlace.ColumnName(place)}列");
        placed[place] = places.Count;
        places.Add(place);
    }

    internal bool TryFindPlace(int place, out int column) => placed.TryGetValue(place, out column);

    internal int IndexOf(string column) =>
        columns.TryGetValue(column, out var index) ? index : throw new FormatException($"{Workbook} 表[{sheet}]没有列 [{column}]");

    internal string PlaceOf(int row, string column) => SheetPlace.Name(row, places[IndexOf(column)]);
}
