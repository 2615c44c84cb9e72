/*
 * Converts a project whose index file pairs reg files with workbooks. Do makes sure that its
 * inputs exist, creates the XML folder, checks the index, deletes orphans and then converts, and
 * what fails reaches the caller as an exception. RowTypes is static and read once in each run, so
 * it must be set before Do.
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
        foreach (var path in (string[])[regV2Path, xlsPath, indexFile])
            if (!path.Exists())
                throw new FileNotFoundException($"找不到 [{path}]");
        xmlPath.CreateDir();

        var convertor = new ConvertorHelperC(new() { IgnoreNonExistFile = ignoreNonExistXlsFile, RowTypes = RowTypes }) { V2IndexFile = indexFile };
        convertor.Config(
            regV2Path, xlsPath, xmlPath,
            text => logger.Info(text), text => logger.Warn(text), e => logger.Error(e, "ExcelTOXML异常"), parallelLevel: -1);
        logger.Info("RegPath[{0}]", regV2Path);
        logger.Info("XlsPath[{0}]", xlsPath);
        // Has to come before the orphans are deleted: these are worked out from the index, so a
        // bad index is turned down while the XML files are still there.
        convertor.CheckIndexV2File(logger);
        BackgroundRun.DeleteOrphans(logger, xmlPath, OrphanXMLDelector.CheckV2(indexFile, xmlPath), keep: false);
        BackgroundRun.Wait(logger, convertor, force);
    }
}
