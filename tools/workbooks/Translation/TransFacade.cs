using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.Editor.Trans.Impl;
using KXFrameWork.ConfigTable.Trans;
using KXFrameWork.XLS2XML;
using MLib.Files;

namespace KXFrameWork.Component;

/// <summary>Makes the tables of other languages out of those that designers write.</summary>
public static class TransFacade
{
    private static Func<List<KeyValuePair<string, ITextFinder>>> _getTextFindersFun = GetTextFindersFromContainer;

    /// <summary>Finders from elsewhere than <see cref="IKnowTextFinders"/>.</summary>
    public static void RegisterTextFindersForward(Func<List<KeyValuePair<string, ITextFinder>>> func)
    {
        ArgumentNullException.ThrowIfNull(func);
        _getTextFindersFun = func;
    }

    /// <summary>
    /// Translates all rows as far as the archive goes, puts them in the place of the project's active values, and lists what
    /// is left to translate.
    /// </summary>
    /// <param name="dstDataFile">Not used.</param>
    /// <param name="transFiles">Former task files with translations in their third column.</param>
    /// <param name="taskFile">A title in the first column, and below it the texts in the second.</param>
    public static void GenFile(
        Func<BeanDictEditor> getBDE, string? dstDataFile, IEnumerable<string> regFiles, IEnumerable<string> sharedFiles,
        IEnumerable<string> transFiles, string taskFile, string warnFile, string sumFile, bool genValueFileXML,
        Action<string, float> onProgress, Action<TextFactory, ResultArchive, BeanDictEditor>? afterSetup)
    {
        var bde = getBDE();
        onProgress("正在加载翻译结果", 0);
        ResultArchive archive;
        using (KXUtils.ExeTimer("加载翻译结果"))
            archive = new(sharedFiles, transFiles, warnFile);
        onProgress("正在建造工厂", 0.1f);
        var factory = TextFactoryBuilder.DoWork(bde.CTContext, regFiles, _getTextFindersFun, onProgress);
        archive.GenSumFile(sumFile);
        onProgress("正在加载原始BeanDict", 0.2f);
        afterSetup?.Invoke(factory, archive, bde);

        var (translated, left, told) = (0, 0, -100f);
        using (var tasks = new CsvFileWriter(taskFile.CreateDirForFile()))
        {
            bde.Visit((bean, done, _, _) =>
            {
                if (done - told >= 0.01f)
                {
                    onProgress("正在处理{0} : {1}".f(bean.GetType(), bean.PK), done);
                    told = done;
                }
                factory.ProcessBean(bde.CTContext, bean, archive, ref translated, ref left, (title, blocks) =>
                {
                    tasks.WriteRow(title);
                    foreach (var block in blocks)
                        tasks.WriteRow(["", block]);
                });
            });
        }

        var context = bde.CTContext.BeanDictContextEditor.Value ?? throw new Exception("框架配置错误，没有注册IBeanDictContextEditor");
        var language = context.ActiveLanguage;
        bde.Save5Verbose(context, "翻译后的字典", language, 0, 1, saveBin: true, saveSortedBin: false, saveHex: false, saveXML: genValueFileXML);
        context.ActiveValueFile.ReplaceBy(stream => stream.Write(BeanDictEditor.GetBinPath(context, language).ReadAllBytes()));
        KXUtils.LogWarning("▲▲▲▲▲▲▲▲语言 [{0}]：翻译 [{1}] 条，尚未翻译 [{2}] 条。▲▲▲▲▲▲", language, translated, left);
    }

    private static List<KeyValuePair<string, ITextFinder>> GetTextFindersFromContainer() =>
        [.. The<IKnowTextFinders>.May?.GetTextFinders().Select(static pair => pair.ToKV()) ?? []];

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

    public static void GenLanPatchAndTaskJson(string regPath, string indexSource, string bundle, string taskJson, IEnumerable<string> lans) =>
        TransTaskLiteUtils.GenLanPatch(regPath, indexSource, bundle, lans).ToJsonN(indented: true).SaveToFile(taskJson);

    /// <inheritdoc cref="TransTaskLiteUtils.GenValueBundleLanPatch"/>
    public static void GenValueBundleLanPatch(string indexSource, IEnumerable<string> bundles, IEnumerable<string> lans) =>
        TransTaskLiteUtils.GenValueBundleLanPatch(indexSource, bundles, lans);

    private static void SaveTaskXls(IKXExcelTools tools, string taskXlsTemplate, string taskXls, List<TransTaskLite> tasks)
    {
        using var excel = tools.Load(taskXlsTemplate);
        var cells = excel.Workbook.Worksheets[1].Cells;
        foreach (var (i, task) in tasks.Index())
            foreach (var (column, text) in new[] { task.Src, task.Dst, task.Attrs.JoinC("#"), task.PojoName }.Index())
                cells[i + 2, column + 1].Value = text;
        excel.Save(taskXls);
    }
}
