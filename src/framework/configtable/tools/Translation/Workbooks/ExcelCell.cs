/*
 * Passes reads and writes of one cell on to its sheet, and keeps no value itself.
 */
namespace KXFrameWork.XLS2XML;

internal sealed class ExcelCell(ExcelSheet sheet, int row, int column) : IKXRange
{
    public object? Value
    {
        get => sheet.Read(row, column);
        set => sheet.Write(row, column, value);
    }
}
