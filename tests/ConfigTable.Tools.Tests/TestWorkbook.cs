/*
 * Builds real workbook files from plain arrays, so that a test can state its cells inline. Write
 * makes one worksheet per entry, and Cell chooses the storage form by the runtime type of the
 * value. All sheets share one string table, which grows as cells are made.
 */
using System.Globalization;
using DocumentFormat.OpenXml;
using DocumentFormat.OpenXml.Packaging;
using DocumentFormat.OpenXml.Spreadsheet;

namespace ConfigTable.Tools.Tests;

/// <summary>Writes small workbooks: texts, numbers, booleans, formulas and gaps.</summary>
internal static class TestWorkbook
{
    /// <param name="Type">Of the value that the formula gave.</param>
    public sealed record Formula(string Text, string Value, EnumValue<CellValues>? Type = null);

    /// <summary>
    /// Replaces an existing file. The workbook is complete on disk only once the document is
    /// disposed at the end.
    /// </summary>
    public static void Write(string file, params (string Name, object?[][] Rows)[] sheets)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var document = SpreadsheetDocument.Create(file, SpreadsheetDocumentType.Workbook);
        var workbook = document.AddWorkbookPart();
        var shared = workbook.AddNewPart<SharedStringTablePart>();
        shared.SharedStringTable = new();
        var tabs = new Sheets();
        foreach (var (index, (name, rows)) in sheets.Index())
        {
            var part = workbook.AddNewPart<WorksheetPart>();
            // Empty rows and null cells are left out, but the others keep their place: after an
            // empty third row the next one is still numbered 4. Column letters are made by adding
            // to 'A', so a row can have at most 26 cells.
            part.Worksheet = new(new SheetData(rows.Index().Where(static row => row.Item.Length > 0).Select(row =>
                new Row(row.Item.Index().Where(static cell => cell.Item is not null).Select(cell =>
                    Cell(cell.Item!, $"{(char)('A' + cell.Index)}{row.Index + 1}", shared.SharedStringTable)))
                {
                    RowIndex = (uint)row.Index + 1,
                })));
            // Sheet numbers start at 1 in the format. The order of the tabs is that of the
            // arguments, which decides which sheet is first.
            tabs.Append(new Sheet { Id = workbook.GetIdOfPart(part), SheetId = (uint)index + 1, Name = name });
        }
        workbook.Workbook = new(tabs);
    }

    private static Cell Cell(object value, string place, SharedStringTable texts)
    {
        switch (value)
        {
            case string text:
                // Without Preserve, spaces at the ends of a text could be lost on reading.
                texts.Append(new SharedStringItem(new Text(text) { Space = SpaceProcessingModeValues.Preserve }));
                // The cell stores the position of the text just appended, so the first text gets
                // 0. Equal texts are not merged.
                return new() { CellReference = place, DataType = CellValues.SharedString, CellValue = new(texts.Count() - 1) };
            case bool flag:
                return new() { CellReference = place, DataType = CellValues.Boolean, CellValue = new(flag ? "1" : "0") };
            // The given value is stored as the formula's result; nothing is calculated here.
            // Without a type the cell counts as a number.
            case Formula formula:
                return new()
                {
                    CellReference = place, DataType = formula.Type, CellFormula = new(formula.Text), CellValue = new(formula.Value),
                };
            default:
                // The invariant culture keeps the decimal point, so 2.5 is not written as "2,5" on
                // some machines.
                return new() { CellReference = place, CellValue = new(Convert.ToString(value, CultureInfo.InvariantCulture)!) };
        }
    }
}
