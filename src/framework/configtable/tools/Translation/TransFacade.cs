using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.Editor.Trans.Impl;
using KXFrameWork.ConfigTable.Trans;
using MLib.Files;

namespace KXFrameWork.Component;

/// <summary>Makes the tables of other languages out of those that designers write.</summary>
public static partial class TransFacade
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
}
