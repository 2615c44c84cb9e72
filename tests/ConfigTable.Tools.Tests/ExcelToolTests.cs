/*
 * Checks how workbooks are read into tables: cell texts, sheet names, shared strings and column
 * names. Load writes the given sheets to "a.xlsx" with TestWorkbook and reads them back through
 * ExcelTool, collecting warnings in a field. One test replaces the shared strings inside a
 * finished workbook, to get markup that TestWorkbook doesn't write.
 */
using DocumentFormat.OpenXml.Packaging;
using DocumentFormat.OpenXml.Spreadsheet;
using MLib.Files;

namespace ConfigTable.Tools.Tests;

public sealed class ExcelToolTests : IDisposable
{
    private readonly DesignFolder folder = new();
    private readonly List<string> warnings = [];

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// Each call overwrites the same workbook, while the warnings of all calls in a test add up.
    /// </summary>
    private SheetTableSet Load(params (string Name, object?[][] Rows)[] sheets)
    {
        folder.Workbook("a.xlsx", sheets);
        return ExcelTool.LoadDataFromExcel(new(), folder.Excel, "a.xlsx", warnings.Add);
    }

    [Fact]
    public void Cells_become_the_texts_that_an_author_sees()
    {
        // Column B has no heading, so its cells are ignored, and a row with nothing else in it
        // gives no table row. The sum 0.1 + 0.2 is stored as 0.30000000000000004 but must read as
        // "0.3", and "_x0007_" is the escape for the bell character.
        var rows = Load(("数值",
        [
            ["text", null, "number", "formula"],
            ["007", "beside the columns", 3.0, new TestWorkbook.Formula("1+2", "3")],
            [],
            ["a\nb", null, 0.1 + 0.2, new TestWorkbook.Formula("A1&\"!\"", "x!", CellValues.String)],
            [null, "only beside the columns"],
            [true, null, 12345678.5, new TestWorkbook.Formula("#REF!+1", "#REF!", CellValues.Error)],
            ["_x0007_ no bell", null, -2.0, new TestWorkbook.Formula("TRUE()", "1", CellValues.Boolean)],
        ]))["main"]!.Rows;

        Assert.Equal(
        [
            "007|3|3", "a\nb|0.3|x!", "TRUE|12345678.5|", "\a no bell|-2|TRUE",
        ], rows.Select(static row => $"{row["text"]}|{row["number"]}|{row["formula"]}"));
        // The warning counts from zero: [5,3] is cell D6, whose formula gave an error. Its text is
        // left empty.
        Assert.Equal("Excel数据错误：[5,3] a.xlsx 表[数值]", Assert.Single(warnings));
        // Descriptions count as an editor does. The empty third row is dropped from the table, yet
        // the next one still knows that it stood in row 4.
        Assert.Equal("a.xlsx 表[数值] 第4行 [number]列 C4", rows[1].Describe("number"));
    }

    [Fact]
    public void The_first_sheet_is_main_and_notes_are_no_table()
    {
        object?[][] rows = [["a"], ["1"]];
        // The first sheet is called "main" whatever its own name; the "#" sheet and the empty one
        // yield no table.
        Assert.Equal(["main", "技能"], Load(("data", rows), ("技能", rows), ("#备注", rows), ("空", [])).Tables.Select(static table => table.Name));
        Assert.Empty(Load(("#备注", rows)).Tables);
        // A later sheet really named "main" collides with the name given to the first.
        Assert.Contains("main", Assert.Throws<InvalidDataException>(() => Load(("data", rows), ("main", rows))).Message);
        Assert.Contains("A列和C列", Assert.Throws<InvalidDataException>(() => Load(("data", [["a", "b", "a"]]))).Message);
    }

    /// <summary>
    /// Formatted runs are joined, as in "青" and " 岚" with its space, while phonetic hints in rPh
    /// are left out wherever they stand.
    /// </summary>
    [Theory]
    [InlineData("<si><t>青岚</t></si>", "青岚")]
    [InlineData("<si><r><rPr><b/></rPr><t>青</t></r><r><t xml:space='preserve'> 岚</t></r><rPh sb='0' eb='1'><t>qing</t></rPh><phoneticPr fontId='1'/></si>", "青 岚")]
    [InlineData("<si><rPh sb='0' eb='1'><t>qing</t></rPh><t>青</t></si>", "青")]
    [InlineData("<si><t/></si>", "")]
    public void Texts_come_without_their_look(string item, string expected)
    {
        folder.Workbook("a.xlsx", ("data", [["a"], ["x"]]));
        // Cells refer to shared strings by position. The heading is number 0 and "x" number 1, so
        // the new item takes the place of "x". The writer closes before the document does, so the
        // part is complete when the package is saved.
        using (var document = SpreadsheetDocument.Open(folder.Excel.Sub("a.xlsx"), isEditable: true))
        using (var writer = new StreamWriter(document.WorkbookPart!.SharedStringTablePart!.GetStream(FileMode.Create)))
            writer.Write($"<sst xmlns='http://schemas.openxmlformats.org/spreadsheetml/2006/main'><si><t>a</t></si>{item}</sst>");
        Assert.Equal(expected, ExcelTool.LoadWorkbook(folder.Excel.Sub("a.xlsx")).Sheets[0].Rows[1][0].Text);
    }

    [Fact]
    public void A_workbook_can_be_read_while_an_editor_has_it_open()
    {
        folder.Workbook("a.xlsx", ("data", [["a"], ["1"]]));
        // This handle has write access, so the loader must itself allow other writers, or opening
        // would fail where sharing is enforced.
        using var editor = new FileStream(folder.Excel.Sub("a.xlsx"), FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        Assert.Single(ExcelTool.LoadDataFromExcel(new(), folder.Excel, "a.xlsx", null).Tables);
    }

    /// <summary>
    /// Columns count from zero without a zero digit: "AZ" is 1 * 26 + 25 = 51, and "AAA" follows
    /// "ZZ" at 702.
    /// </summary>
    [Theory]
    [InlineData("A", 0), InlineData("Z", 25), InlineData("AA", 26), InlineData("AZ", 51), InlineData("ZZ", 701), InlineData("AAA", 702)]
    public void Columns_are_named_as_in_an_editor(string name, int column)
    {
        Assert.Equal(name, SheetPlace.ColumnName(column));
        // ColumnOf takes a cell reference; the row number behind the letters doesn't matter.
        Assert.Equal(column, SheetPlace.ColumnOf(name + "7"));
    }
}
