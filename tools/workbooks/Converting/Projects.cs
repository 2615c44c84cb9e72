/*
 * Converts a project's workbooks to XML files for two project layouts, which differ in how the
 * expected XML files are known: from the reg files one by one, or from a single index file. Before
 * converting, both check their inputs and remove XML files that nothing produces any more; then
 * they block in BackgroundRun.Wait until the converter is done. Static helpers hold the V1 work or
 * turn exceptions into 0 or 1. The singletons offer the conversions through interfaces, which
 * Xls2XMLG.Link binds for callers that look them up with Solo.
 */
using KXFrameWork.ConfigTable;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <inheritdoc cref="IGenDataToolV2"/>
public sealed class GenDataToolV2 : SingletonI<GenDataToolV2, IGenDataToolV2>, IGenDataToolV2
{
    private static readonly IKXLogger logger = DefaultLogger.Xls2XML;

    /// <inheritdoc cref="ConvertOptions.RowTypes"/>
    public static BeanNodeMap? RowTypes { get; set; }

    public void Do(string regV2Path, string srcFolder, string xmlPath, bool force, bool ignoreNonExistXlsFile)
    {
        var xlsPath = srcFolder.Sub("excel");
        var indexFile = srcFolder.Sub("valuebundle/INDEX.xml");
        // Checked before anything is created or deleted, so a wrong path leaves the output folder
        // as it was.
        foreach (var path in (string[])[regV2Path, xlsPath, indexFile])
            if (!path.Exists())
                throw new FileNotFoundException($"找不到 [{path}]");
        xmlPath.CreateDir();

        // RowTypes is static and read on each run: set it before calling Do, since a later change
        // reaches only the next run.
        var convertor = new ConvertorHelperC(new() { IgnoreNonExistFile = ignoreNonExistXlsFile, RowTypes = RowTypes }) { V2IndexFile = indexFile };
        convertor.Config(
            regV2Path, xlsPath, xmlPath,
            text => logger.Info(text), text => logger.Warn(text), e => logger.Error(e, "ExcelTOXML异常"), parallelLevel: -1);
        logger.Info("RegPath[{0}]", regV2Path);
        logger.Info("XlsPath[{0}]", xlsPath);
        convertor.CheckIndexV2File(logger);
        // Orphans go before the conversion starts, so they stay deleted even if it fails. Unlike
        // V1, no option keeps them.
        BackgroundRun.DeleteOrphans(logger, xmlPath, OrphanXMLDelector.CheckV2(indexFile, xmlPath), keep: false);
        BackgroundRun.Wait(logger, convertor, force);
    }
}

public static class ConvertorHelperV2
{
    /// <summary>1 after a failure, which the logger is told; else 0.</summary>
    /// <param name="dataPath">See <see cref="IGenDataToolV2.Do"/>.</param>
    public static int Do(
        IKXLogger logger, string dataPath, string regV2Path, string xmlPath, bool force, bool ignoreNonExistXlsFile)
    {
        try
        {
            // The order differs from this method's own: regV2Path comes first here, dataPath
            // second. All three are strings, so the compiler wouldn't notice a swap. Progress goes
            // to GenDataToolV2's own logger; the one passed in gets only the exception.
            GenDataToolV2.Instance.Do(regV2Path, dataPath, xmlPath, force, ignoreNonExistXlsFile);
            return 0;
        }
        catch (Exception e)
        {
            logger.Error(e, "生成XML出现异常");
            return 1;
        }
    }
}

/// <inheritdoc cref="IConvertorHelperV1"/>
public static class ConvertorHelperV1
{
    /// <summary>1 after a failure, which the logger is told; else 0.</summary>
    public static int SafeDo(IKXLogger? logger, string projectFolder, bool force, ConvertOptions? options)
    {
        try
        {
            // Do replaces a null logger only in its own parameter, so the catch below needs its
            // own fallback.
            Do(logger, projectFolder, force, options);
            return 0;
        }
        catch (Exception e)
        {
            (logger ?? DefaultLogger.Xls2XML).Error(e, "");
            return 1;
        }
    }

    /// <summary>
    /// Excel2GameHelper looks for changed XML in this same folder, so both paths must change
    /// together.
    /// </summary>
    public static void Do(IKXLogger? logger, string projectFolder, bool force, ConvertOptions? options) =>
        Do(logger, projectFolder, projectFolder.Sub("_KXTemp/Scripts").CreateDir(), force, options);

    public static void Do(IKXLogger? logger, string projectFolder, string xmlPath, bool force, ConvertOptions? options)
    {
        Do(logger, Choose("reg"), Choose("excel"), xmlPath, force, options);

        // Looks for each folder on its own: "reg" is projectFolder/reg if that exists, else
        // projectFolder/data/reg, while "excel" may come from the other place. If both are
        // missing, the error names the one below "data".
        string Choose(string name)
        {
            var folder = projectFolder.Sub(name);
            if (!folder.ExistsAsFolder())
                folder = projectFolder.Sub("data/" + name);
            return folder.ExistsAsFolder() ? folder : throw new DirectoryNotFoundException($"找不到 [{folder}]");
        }
    }

    public static void Do(
        IKXLogger? logger, string regPath, string excelPath, string xmlPath, bool force, ConvertOptions? options)
    {
        logger ??= DefaultLogger.Xls2XML;
        options ??= new();
        if (!regPath.ExistsAsFolder())
            throw new DirectoryNotFoundException($"无法处理配置表：找不到RegPath [{regPath}]");
        if (!excelPath.ExistsAsFolder())
            throw new DirectoryNotFoundException($"无法处理配置表：找不到ExcelPath [{excelPath}]");
        // The list is complete before the first deletion, so a reg file that can't be loaded ends
        // the run with all XML files still there.
        BackgroundRun.DeleteOrphans(logger, xmlPath, OrphanXMLDelector.Check(regPath, xmlPath), options.KeepOrphanXML);

        var convertor = new ConvertorHelperC(options);
        convertor.Config(
            regPath, excelPath, xmlPath,
            text => logger.Info(text), text => logger.Warn(text), e => logger.Error(e, "Excel2XML出现异常"), parallelLevel: -1);
        BackgroundRun.Wait(logger, convertor, force);
    }
}

/// <inheritdoc cref="IConvertorHelperV1"/>
public sealed class ConvertorHelperV1Impl : SingletonI<ConvertorHelperV1Impl, IConvertorHelperV1>, IConvertorHelperV1
{
    public void Do(IKXLogger? logger, string projectFolder, bool force, ConvertOptions? options) =>
        ConvertorHelperV1.Do(logger, projectFolder, force, options);

    public void Do(IKXLogger? logger, string projectFolder, string xmlPath, bool force, ConvertOptions? options) =>
        ConvertorHelperV1.Do(logger, projectFolder, xmlPath, force, options);

    public void Do(
        IKXLogger? logger, string regPath, string excelPath, string xmlPath, bool force, ConvertOptions? options) =>
        ConvertorHelperV1.Do(logger, regPath, excelPath, xmlPath, force, options);
}

/// <summary>What converting a project is, however its reg files find their workbooks.</summary>
internal static class BackgroundRun
{
    /// <summary>
    /// The orphans are file names relative to xmlPath. With keep, they are only reported.
    /// </summary>
    public static void DeleteOrphans(IKXLogger logger, string xmlPath, List<string> orphans, bool keep)
    {
        if (orphans.Count == 0)
            logger.Info("没有发现孤儿XML");
        foreach (var orphan in orphans.Select(xmlPath.Sub))
        {
            logger.Warn(keep ? "保留孤儿XML [{0}]" : "删除孤儿XML [{0}]", orphan);
            if (!keep)
                File.Delete(orphan);
        }
    }

    /// <summary>Converts on all processors, showing how far it is, and raises what fails.</summary>
    public static void Wait(IKXLogger logger, ConvertorHelperC convertor, bool force)
    {
        // Set after Config and before SafeCreate, these four replace whatever the caller's options
        // said.
        var options = convertor.Options;
        options.MaxDegreeOfParallelism = -1;
        options.NoThreadExtention = false;
        options.UserModifiedAsExpired = true;
        options.Verbose = true;
        var run = convertor.SafeCreate(force, CancellationToken.None);
        // WaitAny gives -1 after 100 ms without an end, which redraws the progress, and 0 once the
        // task has ended, even by failing.
        while (Task.WaitAny([run], millisecondsTimeout: 100) < 0)
            KXProgressBar.Display("XLS2XML", convertor.ProgressDesc, convertor.Progress);
        // WaitAny doesn't raise the task's failure. This does, with the exception itself instead
        // of an AggregateException, so success is logged only after a good run.
        run.GetAwaiter().GetResult();
        logger.SuccessIf(convertor.ProgressDesc);
    }
}

/// <summary>Finds XML files that nothing produces any more. A file of somebody else in that folder is one, too.</summary>
public static class OrphanXMLDelector
{
    public static List<string> Check(string regPath, string xmlPath) => Check(xmlPath, regPath.GetXMLFilesTopOnly().Select(static file =>
    {
        try
        {
            // Caught per file, inside the lambda, so that the error can name the reg file.
            return BeanDef.Load(file).To;
        }
        catch (Exception e)
        {
            throw new Exception($"处理 [{file.ShortName()}] 时出现异常。", e);
        }
    }));

    public static List<string> CheckV2(string indexFile, string xmlPath) =>
        Check(xmlPath, ConvertPair.Load(indexFile).Select(static pair => pair.To));

    private static List<string> Check(string xmlPath, IEnumerable<string> produced)
    {
        // Case is ignored: if "Item.xml" is produced, "item.xml" stays and "Old.xml" is an orphan.
        // If nothing is produced, every XML file directly in the folder is one.
        var names = produced.ToHashSet(StringComparer.OrdinalIgnoreCase);
        return [.. xmlPath.GetXMLFilesTopOnly().Select(static file => file.ShortName()).Where(name => !names.Contains(name))];
    }
}

/// <summary>The converter, for tools: the game doesn't link it.</summary>
public sealed class Xls2XMLG : AbsDynamicLinkLibraryAutoBootable<Xls2XMLG>
{
    public static void Link()
    {
        // Must have run before Excel2GameHelper updates tables, which throws when no
        // IConvertorHelperV1 is bound.
        if (Linked("Xls2XMLG", Link))
            return;
        Solo<IConvertorHelperV1, ConvertorHelperV1Impl>.Bind();
        Solo<IGenDataToolV2, GenDataToolV2>.Bind();
    }
}
