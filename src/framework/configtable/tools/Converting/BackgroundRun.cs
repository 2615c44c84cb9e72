using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>What converting a project is, however its reg files find their workbooks.</summary>
internal static class BackgroundRun
{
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
        var options = convertor.Options;
        options.MaxDegreeOfParallelism = -1;
        options.NoThreadExtention = false;
        options.UserModifiedAsExpired = true;
        options.Verbose = true;
        var run = convertor.SafeCreate(force, CancellationToken.None);
        while (Task.WaitAny([run], millisecondsTimeout: 100) < 0)
            KXProgressBar.Display("XLS2XML", convertor.ProgressDesc, convertor.Progress);
        run.GetAwaiter().GetResult();
        logger.SuccessIf(convertor.ProgressDesc);
    }
}
