/*
 * Gives access to the sheets of an open spreadsheet document. One object serves as file, workbook
 * and list of sheets, so Workbook and Worksheets return itself. Changes stay in the document until
 * Save writes it out.
 */
using DocumentFormat.OpenXml.Packaging;
using DocumentFormat.OpenXml.Spreadsheet;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

internal sealed class ExcelFile(SpreadsheetDocument document, string? file) : IKXExcel, IKXWorkbook, IKXWorkSheets
{
    private readonly WorkbookPart workbook = document.WorkbookPart ?? throw new FormatException($"不是Excel工作簿：[{file}]");

    public IKXWorkbook Workbook => this;
    public IKXWorkSheets Worksheets => this;

    private IEnumerable<Sheet> Tabs => workbook.Workbook!.Sheets!.Elements<Sheet>();

    /// <summary>
    /// Numbers follow the order of the tabs. A number without a tab throws, as does an unknown name
    /// below.
    /// </summary>
    public IKXWorkSheet this[int number] => Open(Tabs.ElementAt(number - 1));
    public IKXWorkSheet this[string name] => Open(Tabs.First(tab => tab.Name == name));

    public IKXWorkSheet Add(string name)
    {
        var part = workbook.AddNewPart<WorksheetPart>();
        part.Worksheet = new(new SheetData());
        // Ids have to be unique within a workbook, so the new one is one above the highest;
        // without sheets the maximum is null and the first id is 1.
        var tab = new Sheet { Id = workbook.GetIdOfPart(part), SheetId = Tabs.Max(static tab => tab.SheetId?.Value).GetValueOrDefault() + 1, Name = name };
        workbook.Workbook!.Sheets!.Append(tab);
        return Open(tab);
    }

    public void Save() => Save(file ?? throw new InvalidOperationException("新工作簿还没有文件名"));

    public void Save(string fileName)
    {
        using var content = new MemoryStream();
        // Disposing the clone completes its content. The file is replaced only after that, so a
        // failure here leaves the old one, and the document stays open for more changes.
        document.Clone(content).Dispose();
        fileName.ReplaceBy(stream => stream.Write(content.ToArray()));
    }

    public void Dispose() => document.Dispose();

    private ExcelSheet Open(Sheet tab) =>
        new((WorksheetPart)workbook.GetPartById(tab.Id!.Value!), workbook.SharedStringTablePart?.SharedStringTable);
}
