/*
 * Turns an .xlsx file into worksheets made of lists of cells. Read opens the file and loads the
 * shared texts, then goes through the sheets in the workbook's order: ReadRows streams the rows,
 * ReadCells places the cells, and ReadCell sorts each value into text, number or error. One reader
 * serves all sheets and keeps the shared formulas of the current one, so sheets must be read one
 * after another, and their cells in file order.
 */
using System.Globalization;
using System.Xml;
using DocumentFormat.OpenXml;
using DocumentFormat.OpenXml.Packaging;
using DocumentFormat.OpenXml.Spreadsheet;

namespace KXFrameWork.XLS2XML;

/// <summary>Reads the cells of an .xlsx file. Formulas are not calculated: the file holds what they gave last.</summary>
internal sealed class WorkbookReader
{
    /// <summary>
    /// Cells refer to these by position, so none may be left out, not even an empty one.
    /// </summary>
    private readonly List<string> sharedTexts;

    /// <summary>Of the formulas that several cells share, only the first cell has the text.</summary>
    private readonly Dictionary<uint, string> sharedFormulas = [];

    private WorkbookReader(WorkbookPart workbook) =>
        sharedTexts = [.. workbook.SharedStringTablePart?.SharedStringTable.Elements<SharedStringItem>().Select(TextOf) ?? []];

    /// <summary>Also while an editor has the file open.</summary>
    public static Workbook Read(string file)
    {
        // Opening fails unless the sharing allows what the editor already does with the file,
        // writing included.
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        using var document = SpreadsheetDocument.Open(stream, isEditable: false);
        var workbook = document.WorkbookPart ?? throw new FormatException($"不是Excel工作簿：[{file}]");
        var reader = new WorkbookReader(workbook);
        // All sheets are read before the stream closes. Sheets that are not worksheets, such as
        // chart sheets, are skipped.
        return new(file,
        [
            .. from sheet in workbook.Workbook.Sheets!.Elements<Sheet>()
               let part = workbook.GetPartById(sheet.Id!.Value!) as WorksheetPart
               where part is not null
               select new Worksheet(sheet.Name!.Value!, reader.ReadRows(part)),
        ]);
    }

    private List<List<SheetCell>> ReadRows(WorksheetPart part)
    {
        // The numbers of shared formulas count within one sheet, so those of the last sheet would
        // give wrong texts here.
        sharedFormulas.Clear();
        List<List<SheetCell>> rows = [];
        using var reader = OpenXmlReader.Create(part);
        var next = 0;
        while (reader.Read())
        {
            if (reader.ElementType != typeof(Row) || !reader.IsStartElement)
                continue;
            // Loads only this row into memory, not the whole sheet.
            var row = (Row)reader.LoadCurrentElement()!;
            // The file counts rows from 1 and may leave the number out: after a row numbered 3,
            // which has index 2, a row without a number gets index 3.
            var index = row.RowIndex is { } number ? (int)number.Value - 1 : next;
            next = index + 1;
            // Rows without cells are dropped, so a place in the list is not a row number; each
            // cell carries its own.
            if (ReadCells(row, index) is { Count: > 0 } cells)
                rows.Add(cells);
        }
        return rows;
    }

    private List<SheetCell> ReadCells(Row row, int index)
    {
        List<SheetCell> cells = [];
        var next = 0;
        foreach (var cell in row.Elements<Cell>())
        {
            // Empty cells may be missing from the file, so the reference decides the column;
            // without one, the cell follows its neighbour.
            var column = cell.CellReference?.Value is { } place ? SheetPlace.ColumnOf(place) : next;
            next = column + 1;
            cells.Add(ReadCell(cell, index, column));
        }
        return cells;
    }

    private SheetCell ReadCell(Cell cell, int row, int column)
    {
        // For a shared text this is its position, counted from 0: "7" stands for the eighth text.
        var stored = cell.CellValue?.Text;
        string? text = null, error = null;
        double? number = null;
        var display = stored ?? "";
        // A cell that names no type holds a number. Dates kept as styled numbers come this way
        // too, and stay numbers.
        var type = cell.DataType?.Value ?? CellValues.Number;
        if (type == CellValues.SharedString)
            display = text = sharedTexts[int.Parse(stored!, CultureInfo.InvariantCulture)];
        else if (type == CellValues.InlineString)
            display = text = cell.InlineString is { } inline ? TextOf(inline) : "";
        else if (type == CellValues.String)
            display = text = Decode(stored ?? "");
        else if (type == CellValues.Boolean)
            display = text = stored == "1" ? "TRUE" : "FALSE";
        else if (type == CellValues.Error)
            error = stored;
        else if (type == CellValues.Date && stored is not null)
            number = DateTime.Parse(stored, CultureInfo.InvariantCulture).ToOADate();
        else if (stored.Visible())
            number = double.Parse(stored, CultureInfo.InvariantCulture);
        // A formula is displayed instead of its result, which text, number or error still holds.
        return new(row, column, text, number, error, FormulaOf(cell) ?? display);
    }

    private string? FormulaOf(Cell cell)
    {
        if (cell.CellFormula is not { } formula)
            return null;
        if (formula.SharedIndex?.Value is not { } shared)
            return "=" + formula.Text;
        // Kept for the later cells of the group, which get the same text with its references not
        // moved. If no text was seen, they get a bare "=".
        if (formula.Text.Visible())
            sharedFormulas[shared] = "=" + formula.Text;
        return sharedFormulas.GetValueOrDefault(shared, "=");
    }

    /// <summary>Its characters whatever their look, without the readings that some languages write above them.</summary>
    private static string TextOf(OpenXmlElement item) => Decode(string.Concat(
        item.Descendants<Text>().Where(static text => text.Parent is not PhoneticRun).Select(static text => text.Text)));

    /// <summary>What XML can't hold is written as _x000D_.</summary>
    private static string Decode(string text) => text.Contains("_x", StringComparison.Ordinal) ? XmlConvert.DecodeName(text)! : text;
}
