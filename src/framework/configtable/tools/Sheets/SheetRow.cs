namespace KXFrameWork.XLS2XML;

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
