/*
 * Tells others where the program's own log configuration lies and which lock guards it, unless
 * XmlLog is disabled.
 */
namespace KXFrameWork.Common;

public sealed class KnowXmlLogFilePathImpl : SingletonI<KnowXmlLogFilePathImpl, IKnowXmlLogFilePath>, IKnowXmlLogFilePath
{
    public string FilePath => XmlLogHelper.LocalConfig;
    public object FileSyncObj => XmlLogHelper.LocalConfigRWSyncObj;

    public static bool Enable_Register() => !XmlLogConfigFileHelper.XmlLogDisabled;
}
