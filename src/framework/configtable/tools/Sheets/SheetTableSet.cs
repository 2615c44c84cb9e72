namespace KXFrameWork.XLS2XML;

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
