/*
 * Converts a project whose reg files name their own workbooks. The overloads of Do lead to the
 * last one: the first settles the XML folder, the second finds the reg and excel folders, and the
 * last deletes orphans, converts and waits for the end. SafeDo is for callers that want a number
 * in place of an exception.
 */
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <inheritdoc cref="IConvertorHelperV1"/>
public static class ConvertorHelperV1
{
    /// <summary>1 after a failure, which the logger is told; else 0.</summary>
    public static int SafeDo(IKXLogger? logger, string projectFolder, bool force, ConvertOptions? options)
    {
        try
        {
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
    /// Creates the XML folder; the other overloads leave that to the caller.
    /// </summary>
    public static void Do(IKXLogger? logger, string projectFolder, bool force, ConvertOptions? options) =>
        Do(logger, projectFolder, projectFolder.Sub("_KXTemp/Scripts").CreateDir(), force, options);

    public static void Do(IKXLogger? logger, string projectFolder, string xmlPath, bool force, ConvertOptions? options)
    {
        Do(logger, Choose("reg"), Choose("excel"), xmlPath, force, options);

        // The project folder goes before its data folder. Each name is looked up by itself, so reg
        // may come from one and excel from the other; if both lack it, the error names the path
        // below data.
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
        // Check loads all reg files before anything is deleted, so one that can't be read stops
        // the run with the XML files still in place.
        BackgroundRun.DeleteOrphans(logger, xmlPath, OrphanXMLDelector.Check(regPath, xmlPath), options.KeepOrphanXML);

        var convertor = new ConvertorHelperC(options);
        convertor.Config(
            regPath, excelPath, xmlPath,
            text => logger.Info(text), text => logger.Warn(text), e => logger.Error(e, "Excel2XML出现异常"), parallelLevel: -1);
        BackgroundRun.Wait(logger, convertor, force);
    }
}
