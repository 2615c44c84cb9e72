/*
 * Picks one log configuration from several sources and writes it to the file that the logging
 * stack reads when it starts. Saving or deleting the program's own configuration ends in
 * AutoRefreshXmlLogConfig, which calls Refresh, and that asks Choose for the text. A running stack
 * is not reconfigured: a difference is only noted and reported through Status as needing a
 * restart. The local file and the stack's file each have a lock, and Refresh holds both while it
 * chooses and writes.
 */
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Chooses the configuration that the logging stack starts with next time: a developer's, the program's own, one that came
/// with the program, or what is built in.
/// </summary>
[KXInitOnBoot(1025), KXExcludeFromScan]
public static class XmlLogHelper
{
    private const string XmlLogConfigAssetPathDevice = "Assets/BuildSource/XmlLogDefault.xml";
    private const string XmlLogConfigAssetPathAB = "kxframework_xmllog_xml.bytes";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("XmlLog");
    /// <summary>
    /// Set by Refresh and read by Status: whether a refresh has finished, and whether one found a
    /// text other than the running one.
    /// </summary>
    private static bool _Refreshed, _Changed;
    private static string _CurrentSource = "";

    /// <summary>The program's own, downloaded or saved.</summary>
    public static string LocalConfig { get; } = KXAppEngine.XmlLogFolder.Sub("XmlLogLocal.xml");

    /// <summary>A developer's, for this computer alone.</summary>
    public static string DevConfig { get; } = Path.GetFullPath("data/XmlLogDevThisPC.xml");

    /// <inheritdoc cref="DevConfig"/>
    public static string DevConfig1 { get; } = KXAppEngine.XmlLogFolder.Sub("XmlLogDevThisPC.xml");

    /// <summary>Whoever reads or writes <see cref="LocalConfig"/> holds this lock, and takes it before the stack's.</summary>
    public static readonly object LocalConfigRWSyncObj = new();

    /// <summary>
    /// The source in use and the latest source can differ until a restart, so both are named.
    /// </summary>
    public static string Status => Solo<IXmlLogConfigFileHelper>.One is not { } stack ? "XmlLog当前不存在"
        : !_Refreshed ? "XmlLog当前配置未知"
        : $"XmlLog当前配置 [{stack.CurrentConfigSource}] 最新配置文件来源 [{_CurrentSource}]{(_Changed ? ", 重启生效" : "")}";

    public static bool Enable_AutoRefreshXmlLogConfig() => !XmlLogConfigFileHelper.XmlLogDisabled;

    /// <summary>
    /// Failures are logged and go no further, so neither boot nor a caller that saves a
    /// configuration is stopped by them.
    /// </summary>
    public static void AutoRefreshXmlLogConfig()
    {
        try
        {
            if (Solo<IXmlLogConfigFileHelper>.One is { XmlLogDisabled: false } stack)
                Refresh(stack);
            else
                Mini.Warn("XmlLog被禁用，不更新配置");
        }
        catch (Exception e)
        {
            logger.NoTouch().Error(e, "更新日志配置失败");
        }
    }

    /// <summary>Keeps a configuration of the program's own; a blank one deletes it.</summary>
    public static void SaveXmlLogConfigLocal(string text)
    {
        // A byte order mark would make equal texts look different in the comparison below.
        text = text.Trim('\uFEFF');
        if (text.InVisible())
        {
            DeleteXmlLogConfigLocal();
            return;
        }
        // An unchanged text needs neither a write nor a refresh.
        if (LocalConfig.TryReadAllText() == text)
        {
            logger.NoTouch().Info("应用的日志配置与缓存相同，跳过更新");
            return;
        }
        logger.NoTouch().Warn("保存了应用的日志配置");
        lock (LocalConfigRWSyncObj)
            LocalConfig.WriteAllText(text);
        AutoRefreshXmlLogConfig();
    }

    public static void DeleteXmlLogConfigLocal()
    {
        lock (LocalConfigRWSyncObj)
        {
            if (File.Exists(LocalConfig))
            {
                logger.NoTouch().Warn("删除了应用的日志配置，重启生效");
                File.Delete(LocalConfig);
            }
        }
        // Runs even if there was no file, and lets the next source in line take over.
        AutoRefreshXmlLogConfig();
    }

    /// <summary>For builds: puts the project's configuration, if it has one, among the files that come with the program.</summary>
    public static void BuildAB() => XmlLogConfigAssetPathDevice.SafeCopyFileTo(KXAppEngine.StreamingAssetsPath.Sub(XmlLogConfigAssetPathAB));

    private static void Refresh(IXmlLogConfigFileHelper stack)
    {
        // Clears old logs on each refresh, not only at boot.
        Mini.ClearLogFile(stack.LogPath, TimeSpan.FromDays(XmlLogHelperConfig.LogFileAutoDeleteAfterDays));
        string text;
        // The order matters: a thread that took these two locks the other way round could deadlock
        // with this one.
        lock (LocalConfigRWSyncObj)
        lock (stack.ConfigFileRWSyncObj)
        {
            (text, _CurrentSource) = Choose(stack);
            text = text.Trim('\uFEFF');
            // A file that cannot be read gives null, which differs from any text, so it gets
            // written.
            if (stack.ConfigFile.TryReadAllText() != text)
                stack.ConfigFile.WriteAllText(text);
        }
        // CurrentConfigText is null while the stack has not started. It will then read the new
        // file by itself, so no restart is announced.
        if (stack.CurrentConfigText?.Trim('\uFEFF') is { } current && current != text)
        {
            _Changed = true;
            logger.NoTouch().Warn("新的日志配置来源于[{0}]，重启生效", _CurrentSource);
        }
        else if (stack.EnableInnerLog)
        {
            Mini.Info("日志配置来源于[{0}]，日志系统{1}启动", _CurrentSource, stack.CurrentConfigText is null ? "尚未" : "已经");
        }
        _Refreshed = true;
    }

    /// <summary>
    /// The first source that yields a text wins and the rest are not read. If both developer files
    /// are missing and LocalConfig exists, the packed configuration is ignored. An existing but
    /// empty file still counts, as only null moves on.
    /// </summary>
    private static (string Text, string Source) Choose(IXmlLogConfigFileHelper stack) =>
        DevConfig.TryReadAllText() is { } dev ? (dev, "当前主机开发者的配置A")
        : DevConfig1.TryReadAllText() is { } dev1 ? (dev1, "当前主机开发者的配置B")
        : LocalConfig.TryReadAllText() is { } own ? (own, "应用指定的配置")
        : XmlLogConfigFile.GetFromResource() is { } packed ? (packed, $"静态资源中的配置:{XmlLogConfigFile.XmlLogKeyInResource}.xml")
        : (stack.DefaultXmlLogConfig, "程序内置的配置");
}

public static class XmlLogHelperConfig
{
    /// <summary>
    /// In days; Refresh hands it to the clean-up of the stack's log folder.
    /// </summary>
    public static int LogFileAutoDeleteAfterDays { get; set; } = 3;
}

/// <summary>
/// Gives the downloader the same path and lock that XmlLogHelper uses, so their access to the file
/// cannot overlap.
/// </summary>
public sealed class KnowXmlLogFilePathImpl : SingletonI<KnowXmlLogFilePathImpl, IKnowXmlLogFilePath>, IKnowXmlLogFilePath
{
    public string FilePath => XmlLogHelper.LocalConfig;
    public object FileSyncObj => XmlLogHelper.LocalConfigRWSyncObj;

    public static bool Enable_Register() => !XmlLogConfigFileHelper.XmlLogDisabled;
}
