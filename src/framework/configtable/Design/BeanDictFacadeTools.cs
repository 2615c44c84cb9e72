/*
 * Drives the conversion in a fixed order. GenDataInEditor and GenDataByExtToolsV2 meet in
 * GenDataInnerV2, which has the workbooks turned into XML by the built-in converter or another
 * program and then calls GenDataFromXML. That runs XML2Values before Values2CE, since the second
 * works from value files. GenDataFromXML_RPCVersion enters at this later stage and brings it to
 * the main thread. The stages share the context with its paths and the force flag; what is up to
 * date is judged by files on disk.
 */
using KXFrameWork.Component;
using KXFrameWork.XLS2XML;
using KXProtoBuf;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Makes shipped files of a design project: workbooks become XML, XML becomes values, values become lists. What is up to date stays.</summary>
public static class BeanDictFacadeTools
{
    internal const string Title = "RuntimeGenData";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("BDFacade");

    /// <summary>The converter of workbooks, if the program has one.</summary>
    internal static IGenDataToolV2? _GenDataToolV2 => Solo<IGenDataToolV2>.One ?? The<IGenDataToolV2>.May;

    public static bool HasConfigTable(string srcFolder) =>
        srcFolder.Sub("valuebundle/INDEX.xml").ExistsAsFile() && srcFolder.Sub("excel").GetXLSXFiles().Length > 0;

    /// <summary>
    /// With the prefix "a_" the pattern is a_kxframework_cevalues*.bytes, so files that begin with
    /// another prefix stay.
    /// </summary>
    public static void ClearAllCEValues(string abFolder, string ceValuesPre) =>
        BeanDictContextExtensions.DeleteWaste(abFolder.GetTopFiles(ceValuesPre + "kxframework_cevalues*.bytes"));

    /// <param name="force">Makes all anew.</param>
    public static void GenDataInEditor(
        CTContext ctc, string regV2Folder, string srcFolder, string tempFolder, string abFolder, string ceValuesPre, bool force)
    {
        // Fails before anything is touched. GenDataInnerV2 gets no tool path from here, and would
        // notice the missing converter only after it had cleared waste values.
        Mini.ThrowNullIf(_GenDataToolV2, "IGenDataToolV2没有自动注册");
        GenDataInnerV2(ctc, regV2Folder, srcFolder, tempFolder, abFolder, ceValuesPre, null, force);
    }

    /// <summary>With another program for the workbooks, unless this one has a converter.</summary>
    public static void GenDataByExtToolsV2(
        CTContext ctc, string regV2Folder, string srcFolder, string tempFolder, string abFolder, string ceValuesPre,
        string toolV2Path, bool force)
    {
        // Required even if it ends up unused: GenDataInnerV2 looks at _GenDataToolV2 first and
        // takes the path only when that is null.
        Mini.ThrowNullIf(toolV2Path, "GenDataEx(toolPath)");
        GenDataInnerV2(ctc, regV2Folder, srcFolder, tempFolder, abFolder, ceValuesPre, toolV2Path, force);
    }

    internal static void GenDataInnerV2(
        CTContext ctc, string regV2Folder, string srcFolder, string tempFolder, string abFolder, string ceValuesPre,
        string? toolV2Path, bool force)
    {
        // A project without tables is no error: it is logged, and no folder or file is touched.
        if (!HasConfigTable(srcFolder))
        {
            logger.Info("目录下没有配置表源文件 [{0}]", srcFolder);
            return;
        }
        var context = new SimpleBeanDictContext(ctc, srcFolder, tempFolder, abFolder, ceValuesPre, nocreate: false);
        context.ClearWasteValues();
        if (_GenDataToolV2 is { } tool)
        {
            tool.Do(regV2Folder, srcFolder, context.XmlPath, force, false);
        }
        else
        {
            Mini.ThrowIfTrue(toolV2Path is null, "MW编程错误，没有toolsPath，也没有内置的GenDataToolV2");
            logger.Info("开始调用外部工具将EXCEL>XML: [{0}] [{1}] [{2}] [{3}]", toolV2Path, regV2Folder, srcFolder, context.XmlPath);
            RunTool(toolV2Path!, Environment.CurrentDirectory, force, regV2Folder, srcFolder, context.XmlPath);
        }
        // Reached only if the conversion didn't throw; RunTool throws on a failed exit, so values
        // aren't made from XML that is only half written.
        GenDataFromXML(context, force);
    }

    public static void GenDataFromXML(IBeanDictContext context, bool force)
    {
        using var _ = ProgressBarAutoHide.Get(0);
        var model = new RowModelMark(context.LastCompressMode.GetDir(), context.TheCTContext.PBTools);
        // The time checks further on compare files and can't see that the row types differ, so a
        // changed model clears the XML objects and forces both steps.
        if (model.Changed)
        {
            context.XMLObjPath.ClearDirectoryFilesOnly();
            force = true;
        }
        logger.Info("开始将XML转换为Values");
        XML2Values(context, Title, force);
        logger.Info("开始将values转换为CEValues, 存入 [{0}]", context.ABFolder);
        Values2CE(context, Title, force);
        // Saved last, so that a step that throws leaves the new model unrecorded.
        if (model.Changed)
            model.Save();
        logger.Info("★★★★★★ EXCEL>Values完成: [{0}]", context.ABFolder);
    }

    /// <summary>For tools that are connected to the running game, which does it on its main thread. "OK", or what went wrong.</summary>
    public static string GenDataFromXML_RPCVersion(CTContext ctx, string srcFolder, string tempFolder, string abFolder, bool force)
    {
        // OnMainThread waits for the main thread, so a call from that very thread would wait for
        // itself.
        Mini.ThrowIfTrue(PlatformAware.IsInMainThread, "GenDataFromXML_RPCVersion 只能通过RPC调用");
        // Tested before the main thread gets any work. Each folder has to lie below the project
        // root, the temp folder or, if one is set, the manual hot patch folder; the first that
        // doesn't is named in the answer.
        if (Strangers([srcFolder, tempFolder, abFolder]) is { } refusal)
            return refusal;
        return OnMainThread(() =>
        {
            GenDataFromXML(new SimpleBeanDictContext(ctx, srcFolder, tempFolder, abFolder, "", nocreate: false), force);
            return "OK";
        });
    }

    internal static void XML2Values(IBeanDictContext context, string title, bool force)
    {
        logger.Info("{0} >XML2Values> {1}", context.XmlPath, context.ValuesFile);
        using (KXUtils.ExeTimer("XML >> {0}".f(context.ValuesFile)))
            ValueBundleHelper.GenValueFileWithSummary(
                context, title, force, new MainXMLBDLoader(context), "2", context.ValuesFile, context.ValuesSummaryFile, fake: false);
        // The V2 path is a pattern: f puts the tag into it, which gives each tag a value file of
        // its own, beside the single file made above.
        foreach (var tag in context.ValueBundleTags())
            using (KXUtils.ExeTimer("XML >> {0}".f(context.ValuesFileV2.f(tag))))
                ValueBundleHelper.GenValueFileWithSummaryV2(context, title, force, tag);
    }

    internal static void Values2CE(IBeanDictContext context, string title, bool force)
    {
        // Both checks have to pass: one outdated tag is enough to make the main file and all tags
        // again.
        if (!force && IsCEValueFileValid(context) && IsCEValueV2FileValid(context))
        {
            KXUtils.Log("★★★ {0} 没有更新，因此不需要更新values ★★★★", context.ActiveValueFile);
            return;
        }
        // Deleted before the first file is written, so that after a run that breaks off the old
        // mark can't vouch for a mixture of old and new files.
        context.LastCompressMode.Delete();
        ValueBundleHelper.GenValueCEFile(context, title, context.ActiveValueFile, context.CEValues);
        foreach (var tag in context.ValueBundleTags())
            ValueBundleHelper.GenValueCEFile(context, title, context.ActiveValueFileV2.f(tag), context.CEValuesV2.f(tag));
    }

    /// <summary>
    /// Valid if the recorded compress mode is the active one and the list isn't older than the
    /// values. Values of 10:00 with a list of 10:05 or 10:00 pass, with a list of 9:55 they don't.
    /// An exception, as from an unreadable mark, counts as not valid and so leads to a rebuild.
    /// </summary>
    internal static bool IsCEValueFileValid(IBeanDictContext context) => Mini.DefaultOnException(false, () =>
        DirectProtoBufTools.Deserialize<KXCTCAbstract.CompressMode>(context.LastCompressMode.ReadAllBytes()) == context.ActiveCompressMode
        && context.ActiveValueFile.LastWriteTimeUTC() <= context.CEValuesListVer.LastWriteTimeUTC());

    /// <summary>
    /// Compares times only, as the compress mode is checked for the main file. Without tags the
    /// result is true.
    /// </summary>
    internal static bool IsCEValueV2FileValid(IBeanDictContext context) => Mini.DefaultOnException(false, () => context.ValueBundleTags()
        .All(tag => context.ActiveValueFileV2.f(tag).LastWriteTimeUTC() <= context.CEValuesV2ListVer.f(tag).LastWriteTimeUTC()));

    /// <summary>Runs another program that converts workbooks.</summary>
    internal static void RunTool(string tool, string workingFolder, bool force, params string[] folders)
    {
        Mini.ThrowIfFalse(tool.ExistsAsFile(), "工具不存在：[{0}]", tool);
        // Folders a and b with force give "a" "b" 1, without it "a" "b" 0. The quotes keep a path
        // with spaces in one piece; a backslash left before the closing quote could be read as
        // escaping it.
        var args = string.Concat(folders.Select(static folder => $"\"{folder.RemoveDirEndTag()}\" ")) + (force ? "1" : "0");
        // Waits for the program to end; an exit code other than 0 throws, which stops the stages
        // that follow.
        Mini.ThrowIfFalse(
            KXCommon.CreateProcessWaitExit(workingFolder, tool, args) == 0, "Excel转换为XML失败，请在转换工具运行结束时查看其界面。");
    }

    /// <summary>Lets the main thread work, and says what went wrong if it did.</summary>
    internal static string OnMainThread(Func<string> work)
    {
        var result = "";
        // Either callback fills the captured result: the work with its answer, the error handler
        // with the exception's text, so a failure reaches the caller as a string.
        var done = MainThreadAsyncRunner.Do(3600_000, logger, () => result = work(), e =>
        {
            logger.Fatal(e, "GenDataFromXML失败");
            result = e.ToString();
        });
        // If Do gives up waiting, result may still be empty, so a fixed text is returned instead.
        return done ? result : "超时：主线程还没有做完";
    }

    /// <summary>Whoever is connected may only have files written where the program has its own.</summary>
    private static string? Strangers(IEnumerable<string> folders) =>
        folders.FirstOrDefault(static folder => !folder.IsSubOf(PlatformAware.ProjectRoot) && !folder.IsSubOf(PlatformAware.TempFolder)
            && !(ConfigTableHost.ManualHotPatchFolder?.Invoke() is { } patches && folder.IsSubOf(patches))) is { } other
            ? $"拒绝：[{other}] 不在应用目录下"
            : null;
}
