/*
 * Lets code that knows only IKXApplication read the static holders: each property forwards on
 * every read and keeps no copy. The folders and engine facts are fixed once by KXAppEngine,
 * whereas UserName and AppRunCount can change between reads.
 */
namespace KXFrameWork.Common;

public sealed class KXApplicationImplInEngine : SingletonI<KXApplicationImplInEngine, IKXApplication>, IKXApplication
{
    /// <summary>
    /// The first read of a KXAppEngine property runs its static constructor, unless Touch did so
    /// before.
    /// </summary>
    public string ProjectRoot => KXAppEngine.ProjectRoot;
    public string TempFolder => KXAppEngine.TempFolder;
    public string DebugPath => KXAppEngine.DebugPath;
    public string XmlLogFolder => KXAppEngine.XmlLogFolder;
    public string DataPath => KXAppEngine.DataPath;
    public string PersistentDataPath => KXAppEngine.PersistentDataPath;
    public string StreamingAssetsPath => KXAppEngine.StreamingAssetsPath;
    public string ProductName => KXAppEngine.ProductName;
    public string EngineVersion => KXAppEngine.EngineVersion;
    public int Platform => KXAppEngine.Platform;
    public string PlatformShortName => KXEngineEnv.PlatformShortName;
    public bool IsEditor => KXAppEngine.IsEditor;
    public bool Playing => PlayStatusHelper.Playing;
    public int TargetFrameRate => KXAppEngine.TargetFrameRate;
    public string AppPubSN => AppPubSNHolder.Value;
    public string UserName => GameUserNameHolder.UserName;
    /// <summary>
    /// Stays 0 until AppRunCountHolder's boot step has read the preferences.
    /// </summary>
    public int AppRunCount => AppRunCountHolder.Value;
}
