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

/// <param name="index">The row in the sheet, from 0.</param>
/// <param name="texts">One for each column of the table.</param>
public sealed class SheetRow(SheetTable table, int index, string?[] texts)
{
    public SheetTable Table => table;

    /// <summary>Empty if there is nothing in the cell; a column that the table doesn't have is an error.</summary>
    public string this[string column] => texts[table.IndexOf(column)] ?? "";

    /// <summary>Where an author finds the cell, or the row.</summary>
    public string Describe(string? column = null)
    {
        var row = $"{table.Workbook} 表[{table.Sheet}] 第{index + 1}行";
        return column is not null && table.Has(column) ? $"{row} [{column}]列 {table.PlaceOf(index, column)}" : row;
    }
}

/// <summary>The tables of a workbook, in the order of its sheets.</summary>
public sealed class SheetTableSet
{
    private readonly List<SheetTable> tables = [];

    public IReadOnlyList<SheetTable> Tables => tables;

    public void Add(SheetTable table)
    {
        if (this[table.Name] is { } other)
            throw new FormatException($"两张表都叫 [{table.Name}]：[{other.Sheet}] 和 [{table.Sheet}]");
        tables.Add(table);
    }

    public SheetTable? this[string name] => tables.Find(table => table.Name == name);
}

/// <summary>Names cells as editors do: the eighth column of the third row is H3.</summary>
internal static class SheetPlace
{
    /// <summary>Both count from 0.</summary>
    public static string Name(int row, int column) => $"{ColumnName(column)}{row + 1}";

    public static string ColumnName(int column) =>
        (column >= 26 ? ColumnName(column / 26 - 1) : "") + (char)('A' + column % 26);

    public static int ColumnOf(string cell)
    {
        var column = 0;
        foreach (var letter in cell.TakeWhile(char.IsAsciiLetter))
            column = column * 26 + char.ToUpperInvariant(letter) - 'A' + 1;
        return column - 1;
    }
}
