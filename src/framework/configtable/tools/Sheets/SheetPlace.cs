namespace KXFrameWork.XLS2XML;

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
