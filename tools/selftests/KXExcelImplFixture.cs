/*
 * Writes two cells to a workbook in the temp folder, loads it again and compares both, throwing at
 * the first difference.
 */
namespace SelfTests.Runner;

/// <summary>A workbook is read as it was written.</summary>
public static class KXExcelImplFixture
{
    public static void Do(IKXExcelTools tools)
    {
        var file = PlatformAware.InTemp("_KXExcelTest0.xlsx");
        // This block disposes the writer before the same file is loaded below.
        using (var made = tools.Create())
        {
            var sheet = made.Workbook.Worksheets.Add("Merrow");
            sheet.Cells[1, 1].Value = "some";
            sheet.Cells[1, 2].Value = "one";
            made.Save(file);
        }
        using var read = tools.Load(file);
        // Looks the sheet up by position, which counts from 1, and by name; both must lead to the
        // same cells.
        foreach (var sheet in new[] { read.Workbook.Worksheets[1], read.Workbook.Worksheets["Merrow"] })
        {
            Mini.ThrowIfFalse(sheet.Cells[1, 1].Value?.ToString() == "some", "KXExcelImpl测试失败B");
            Mini.ThrowIfFalse(sheet.Cells[1, 2].Value?.ToString() == "one", "KXExcelImpl测试失败C");
        }
        Mini.Info("KXExcelImpl测试成功");
    }
}
