/*
 * Sets how many days log files are kept before clean-up.
 */
namespace KXFrameWork.Common;

public static class XmlLogHelperConfig
{
    public static int LogFileAutoDeleteAfterDays { get; set; } = 3;
}
