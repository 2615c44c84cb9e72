/*
 * Prepares translation work for several languages and lists it for translators, as a workbook or
 * as JSON. The public methods leave the preparation to TransTaskLiteUtils. Those that write a
 * workbook pass the tasks it returns to SaveTaskXls, which fills in a template. The tasks are
 * complete before the template is opened, so a missing template is noticed only after the
 * preparation has run.
 */
using KXFrameWork.XLS2XML;
using MLib.Files;

namespace KXFrameWork.Component;

public static partial class TransFacade
{
    /// <inheritdoc cref="GenLanPatchAndTaskXls(IKXExcelTools, string, string, string, string, string, IEnumerable{string})"/>
    public static void GenLanPatchAndTaskXls(
        string regPath, string indexSource, string bundle, string taskXlsTemplate, string taskXls, IEnumerable<string> lans) =>
        GenLanPatchAndTaskXls(The<IKXExcelTools>.One, regPath, indexSource, bundle, taskXlsTemplate, taskXls, lans);

    /// <summary>Prepares workbooks for each language, see <see cref="TransTaskLiteUtils"/>, and lists them for translators.</summary>
    /// <param name="taskXlsTemplate">A workbook with the titles of the list.</param>
    public static void GenLanPatchAndTaskXls(
        IKXExcelTools tools, string regPath, string indexSource, string bundle, string taskXlsTemplate, string taskXls, IEnumerable<string> lans) =>
        SaveTaskXls(tools, taskXlsTemplate, taskXls, TransTaskLiteUtils.GenLanPatch(regPath, indexSource, bundle, lans));

    /// <summary>Writes the list of texts to translate, without bundles.</summary>
    public static void GenTaskXls_Index(
        IKXExcelTools tools, string regPath, string indexSource, string taskXlsTemplate, string taskXls, IEnumerable<string> lans) =>
        SaveTaskXls(tools, taskXlsTemplate, taskXls, TransTaskLiteUtils.GenTranstask_Index(regPath, indexSource, lans));

    /// <summary>
    /// Yields the same tasks as GenLanPatchAndTaskXls, but needs neither a template nor workbook
    /// tools.
    /// </summary>
    public static void GenLanPatchAndTaskJson(string regPath, string indexSource, string bundle, string taskJson, IEnumerable<string> lans) =>
        TransTaskLiteUtils.GenLanPatch(regPath, indexSource, bundle, lans).ToJsonN(indented: true).SaveToFile(taskJson);

    /// <inheritdoc cref="TransTaskLiteUtils.GenValueBundleLanPatch"/>
    public static void GenValueBundleLanPatch(string indexSource, IEnumerable<string> bundles, IEnumerable<string> lans) =>
        TransTaskLiteUtils.GenValueBundleLanPatch(indexSource, bundles, lans);

    /// <summary>
    /// Writes one row for each task: source, destination, the columns in a single cell, and the
    /// PojoName. Other cells keep what the template has, so its titles stay.
    /// </summary>
    private static void SaveTaskXls(IKXExcelTools tools, string taskXlsTemplate, string taskXls, List<TransTaskLite> tasks)
    {
        using var excel = tools.Load(taskXlsTemplate);
        var cells = excel.Workbook.Worksheets[1].Cells;
        // Index counts from 0 but cells from 1, and row 1 has the titles. Task 0 therefore goes to
        // row 2, with its Src in column 1 and its PojoName in column 4.
        foreach (var (i, task) in tasks.Index())
            foreach (var (column, text) in new[] { task.Src, task.Dst, task.Attrs.JoinC("#"), task.PojoName }.Index())
                cells[i + 2, column + 1].Value = text;
        // Saved under its own name, so the template can be used again as long as the two paths
        // differ.
        excel.Save(taskXls);
    }
}
