using System.Globalization;
using System.Xml;
using DocumentFormat.OpenXml.Packaging;
using DocumentFormat.OpenXml.Spreadsheet;

namespace KXFrameWork.XLS2XML;

/// <summary>
/// Reads the cells of an .xlsx file. Formulas are not calculated: the file holds what they gave last. The XML of sheets is
/// read directly, since a tree of objects for each cell takes most of the time that a designer waits.
/// </summary>
internal sealed class WorkbookReader
{
    private readonly List<string> sharedTexts = [];

    /// <summary>Formulas that several cells share: only the first cell has the text.</summary>
    private readonly Dictionary<string, string> sharedFormulas = [];

    private WorkbookReader(WorkbookPart workbook)
    {
        if (workbook.SharedStringTablePart is not { } part)
            return;
        using var xml = Open(part);
        while (xml.Read())
            if (IsStart(xml, "si"))
                sharedTexts.Add(ReadRichText(xml));
    }

    /// <summary>Reads a workbook, even while an editor has it open.</summary>
    public static Workbook Read(string file)
    {
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        using var document = SpreadsheetDocument.Open(stream, isEditable: false);
        var workbook = document.WorkbookPart ?? throw new FormatException($"不是Excel工作簿：[{file}]");
        var reader = new WorkbookReader(workbook);
        return new(file,
        [
            .. from sheet in workbook.Workbook.Sheets!.Elements<Sheet>()
               let part = workbook.GetPartById(sheet.Id!.Value!) as WorksheetPart
               where part is not null
               select new Worksheet(sheet.Name!.Value!, reader.ReadRows(part)),
        ]);
    }

    // Rows and cells may say where they are; otherwise they follow those before them.
    private List<List<SheetCell>> ReadRows(WorksheetPart part)
    {
        sharedFormulas.Clear();
        List<List<SheetCell>> rows = [];
        List<SheetCell> cells = [];
        var (row, column) = (-1, -1);
        using var xml = Open(part);
        while (xml.Read())
        {
            if (IsStart(xml, "row"))
            {
                row = xml.GetAttribute("r") is { } number ? int.Parse(number, CultureInfo.InvariantCulture) - 1 : row + 1;
                column = -1;
                cells = [];
            }
            else if (IsStart(xml, "c"))
            {
                column = xml.GetAttribute("r") is { } place ? SheetPlace.ColumnOf(place) : column + 1;
                if (cells.Count == 0)
                    rows.Add(cells);
                cells.Add(ReadCell(xml, row, column));
            }
        }
        return rows;
    }

    private SheetCell ReadCell(XmlReader xml, int row, int column)
    {
        var type = xml.GetAttribute("t");
        string? stored = null, formula = null, text = null, error = null;
        foreach (var part in Parts(xml))
        {
            if (part == "v")
                stored = ReadContent(xml);
            else if (part == "f")
                formula = ReadFormula(xml);
            else if (part == "is")
                text = ReadRichText(xml);
        }
        double? number = null;
        if (type == "s")
            text = sharedTexts[int.Parse(stored!, CultureInfo.InvariantCulture)];
        else if (type == "str")
            text = Decode(stored ?? "");
        else if (type == "b")
            text = stored == "1" ? "TRUE" : "FALSE";
        else if (type == "e")
            error = stored;
        else if (type == "d" && stored.Visible())
            number = DateTime.Parse(stored, CultureInfo.InvariantCulture).ToOADate();
        else if (stored.Visible())
            number = double.Parse(stored, CultureInfo.InvariantCulture);
        return new(row, column, text, number, error, formula ?? text ?? stored ?? "");
    }

    private string ReadFormula(XmlReader xml)
    {
        var shared = xml.GetAttribute("si");
        var formula = "=" + ReadContent(xml);
        if (shared is null)
            return formula;
        if (formula.Length > 1)
            sharedFormulas[shared] = formula;
        return sharedFormulas.GetValueOrDefault(shared, formula);
    }

    private static XmlReader Open(OpenXmlPart part) => XmlReader.Create(part.GetStream(), new() { CloseInput = true });

    private static bool IsStart(XmlReader xml, string name) => xml.NodeType == XmlNodeType.Element && xml.LocalName == name;

    /// <summary>The names of the elements below the current one. Whoever takes one may read it to its end.</summary>
    private static IEnumerable<string> Parts(XmlReader xml)
    {
        if (xml.IsEmptyElement)
            yield break;
        var depth = xml.Depth;
        while (xml.Read() && xml.Depth > depth)
            if (xml.NodeType == XmlNodeType.Element)
                yield return xml.LocalName;
    }

    /// <summary>Reads the characters whatever their look, without the readings that some languages write above them.</summary>
    private static string ReadRichText(XmlReader xml)
    {
        var (text, readingDepth) = ("", int.MaxValue);
        foreach (var part in Parts(xml))
        {
            if (xml.Depth <= readingDepth)
                readingDepth = part == "rPh" ? xml.Depth : int.MaxValue;
            if (part == "t" && readingDepth == int.MaxValue)
                text += ReadContent(xml);
        }
        return Decode(text);
    }

    private static string ReadContent(XmlReader xml)
    {
        var text = "";
        if (!xml.IsEmptyElement)
            while (xml.Read() && xml.NodeType != XmlNodeType.EndElement)
                text += xml.Value;
        return text;
    }

    /// <summary>What XML can't hold is written as _x000D_.</summary>
    private static string Decode(string text) => text.Contains("_x", StringComparison.Ordinal) ? XmlConvert.DecodeName(text)! : text;
}

/// <summary>The sheets of a workbook, in the order of their tabs.</summary>
/// <param name="File">Its whole path.</param>
public sealed record Workbook(string File, List<Worksheet> Sheets);

/// <summary>A sheet of a workbook: its cells, row by row. Rows without cells are left out.</summary>
public sealed record Worksheet(string Name, List<List<SheetCell>> Rows);

/// <summary>A cell as it is stored. Rows and columns count from 0.</summary>
/// <param name="Text">What a text cell, or a formula that gives a text, holds; TRUE and FALSE are texts, too.</param>
/// <param name="Number">What a number, a date, or a formula that gives one holds.</param>
/// <param name="Error">Such as "#REF!": the formula failed.</param>
/// <param name="Display">What an editor shows of it; the formula, if it has one.</param>
public sealed record SheetCell(int Row, int Column, string? Text, double? Number, string? Error, string Display);
