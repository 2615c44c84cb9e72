namespace KXFrameWork.Common;

/// <summary>Without the logging stack, loggers write to the console.</summary>
[KXInitOnBoot(32), KXExcludeFromScan]
public static class MiniLogManagerBooter
{
    public static bool Enable_Do() => XmlLogConfigFileHelper.XmlLogDisabled;
    public static void Do() => KXLogManagerConfig.UseDefaultMiniLogManager = true;
}
