/*
 * Reads and changes single cells of .xlsx workbooks through the Open XML SDK. ExcelTools wraps a
 * document held in memory in an ExcelFile, which finds or adds sheets; an ExcelSheet then turns a
 * row and a column into an ExcelCell, whose Value calls back into Read and Write. Changes stay in
 * memory until Save, and sheets and cells work only until the ExcelFile is disposed.
 */
using System.Globalization;
using DocumentFormat.OpenXml;
using DocumentFormat.OpenXml.Packaging;
using DocumentFormat.OpenXml.Spreadsheet;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>Changes .xlsx files. What it doesn't know of them stays.</summary>
public sealed class ExcelTools : IKXExcelTools
{
    public IKXExcel Create()
    {
        var document = SpreadsheetDocument.Create(new MemoryStream(), SpreadsheetDocumentType.Workbook);
        // Tabs reads the Sheets element, so it has to exist even while there is no sheet.
        document.AddWorkbookPart().Workbook = new(new Sheets());
        return new ExcelFile(document, null);
    }

    public IKXExcel Load(string fileName)
    {
        var content = new MemoryStream();
        // The sharing flags let this open a file that another program holds open for writing. Only
        // the copy is edited, and the file is closed again before anyone calls Save.
        using (var file = new FileStream(fileName, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete))
            file.CopyTo(content);
        return new ExcelFile(SpreadsheetDocument.Open(content, isEditable: true), fileName);
    }
}

internal sealed class ExcelFile(SpreadsheetDocument document, string? file) : IKXExcel, IKXWorkbook, IKXWorkSheets
{
    private readonly WorkbookPart workbook = document.WorkbookPart ?? throw new FormatException($"不是Excel工作簿：[{file}]");

    public IKXWorkbook Workbook => this;
    public IKXWorkSheets Worksheets => this;

    private IEnumerable<Sheet> Tabs => workbook.Workbook!.Sheets!.Elements<Sheet>();

    public IKXWorkSheet this[int number] => Open(Tabs.ElementAt(number - 1));
    public IKXWorkSheet this[string name] => Open(Tabs.First(tab => tab.Name == name));

    public IKXWorkSheet Add(string name)
    {
        var part = workbook.AddNewPart<WorksheetPart>();
        part.Worksheet = new(new SheetData());
        // The new id is one above the highest, not the count, as ids may have gaps: 1 and 5 give
        // 6. Without sheets Max is null, which gives 1.
        var tab = new Sheet { Id = workbook.GetIdOfPart(part), SheetId = Tabs.Max(static tab => tab.SheetId?.Value).GetValueOrDefault() + 1, Name = name };
        workbook.Workbook!.Sheets!.Append(tab);
        return Open(tab);
    }

    public void Save() => Save(file ?? throw new InvalidOperationException("新工作簿还没有文件名"));

    public void Save(string fileName)
    {
        using var content = new MemoryStream();
        // Disposing the clone completes the package in content, so it has to come before ToArray.
        // The document itself stays open for further changes.
        document.Clone(content).Dispose();
        fileName.ReplaceBy(stream => stream.Write(content.ToArray()));
    }

    public void Dispose() => document.Dispose();

    private ExcelSheet Open(Sheet tab) =>
        new((WorksheetPart)workbook.GetPartById(tab.Id!.Value!), workbook.SharedStringTablePart?.SharedStringTable);
}

internal sealed class ExcelSheet(WorksheetPart part, SharedStringTable? texts) : IKXWorkSheet, IKXCells
{
    private readonly SheetData rows = part.Worksheet!.GetFirstChild<SheetData>()!;

    public IKXCells Cells => this;

    public IKXRange this[int row, int column] => new ExcelCell(this, row, column);

    internal object? Read(int row, int column)
    {
        if (Find(row, column).Cell is not { } cell)
            return null;
        var text = cell.CellValue?.Text;
        // A cell without a type holds a number, always with a decimal point, hence the invariant
        // culture. One that has only a style has no text and reads as null.
        if (cell.DataType is not { } type || type.Value == CellValues.Number)
            return text is null ? null : double.Parse(text, CultureInfo.InvariantCulture);
        // The cell holds only an index from 0 into the shared table.
        if (type.Value == CellValues.SharedString)
            return texts!.ElementAt(int.Parse(text!, CultureInfo.InvariantCulture)).InnerText;
        // An inline string has no CellValue, so its text comes from InnerText.
        return type.Value == CellValues.Boolean ? text == "1" : text ?? cell.InnerText;
    }

    internal void Write(int row, int column, object? value)
    {
        var (line, cell) = Find(row, column);
        if (line is null)
        {
            line = new() { RowIndex = (uint)row };
            // Rows have to stay in ascending order: row 3 goes between 1 and 5. When no later row
            // exists, the null makes InsertBefore append.
            rows.InsertBefore(line, rows.Elements<Row>().FirstOrDefault(one => one.RowIndex!.Value > row));
        }
        if (cell is null)
        {
            cell = new() { CellReference = SheetPlace.Name(row - 1, column - 1) };
            line.InsertBefore(cell, line.Elements<Cell>().FirstOrDefault(one => ColumnOf(one) > column));
        }
        // This drops a formula as well as the old value; the style is an attribute and stays.
        cell.RemoveAllChildren();
        switch (value)
        {
            case null:
                cell.DataType = null;
                break;
            case string text:
                cell.DataType = CellValues.InlineString;
                // Without Preserve, spaces at the ends of the text could get lost.
                cell.InlineString = new(new Text(text) { Space = SpaceProcessingModeValues.Preserve });
                break;
            case bool flag:
                (cell.DataType, cell.CellValue) = (CellValues.Boolean, new(flag ? "1" : "0"));
                break;
            default:
                (cell.DataType, cell.CellValue) = (CellValues.Number, new(Convert.ToString(value, CultureInfo.InvariantCulture)!));
                break;
        }
    }

    private (Row? Row, Cell? Cell) Find(int row, int column)
    {
        var line = rows.Elements<Row>().FirstOrDefault(one => one.RowIndex?.Value == row);
        return (line, line?.Elements<Cell>().FirstOrDefault(one => ColumnOf(one) == column));
    }

    private static int ColumnOf(Cell cell) => SheetPlace.ColumnOf(cell.CellReference!.Value!) + 1;
}

internal sealed class ExcelCell(ExcelSheet sheet, int row, int column) : IKXRange
{
    public object? Value
    {
        get => sheet.Read(row, column);
        set => sheet.Write(row, column, value);
    }
}
