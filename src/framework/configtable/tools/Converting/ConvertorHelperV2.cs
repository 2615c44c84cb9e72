namespace KXFrameWork.XLS2XML;

public static class ConvertorHelperV2
{
    /// <summary>1 after a failure, which the logger is told; else 0.</summary>
    /// <param name="dataPath">See <see cref="IGenDataToolV2.Do"/>.</param>
    public static int Do(
        IKXLogger logger, string dataPath, string regV2Path, string xmlPath, bool force, bool ignoreNonExistXlsFile)
    {
        try
        {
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
