/*
 * Opens workbooks as ExcelFile over memory, so nothing reaches the disk before Save.
 */
using DocumentFormat.OpenXml;
using DocumentFormat.OpenXml.Packaging;
using DocumentFormat.OpenXml.Spreadsheet;

namespace KXFrameWork.XLS2XML;

/// <summary>Changes .xlsx files. What it doesn't know of them stays.</summary>
public sealed class ExcelTools : IKXExcelTools
{
    public IKXExcel Create()
    {
        var document = SpreadsheetDocument.Create(new MemoryStream(), SpreadsheetDocumentType.Workbook);
        document.AddWorkbookPart().Workbook = new(new Sheets());
        // Without a file name only Save(fileName) works.
        return new ExcelFile(document, null);
    }

    public IKXExcel Load(string fileName)
    {
        // Starts empty instead of wrapping an array, because the stream has to grow when the
        // workbook does.
        var content = new MemoryStream();
        // The sharing allows reading while another program has the workbook open, and the file is
        // closed again before anyone changes the copy.
        using (var file = new FileStream(fileName, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete))
            file.CopyTo(content);
        return new ExcelFile(SpreadsheetDocument.Open(content, isEditable: true), fileName);
    }
}
