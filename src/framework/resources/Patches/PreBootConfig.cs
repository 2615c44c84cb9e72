using MLib.Files;

namespace Corvane.ResourceManager;

public static class PreBootConfig
{
    /// <summary>Why the last start failed, for who is asked for help: there may have been no log yet.</summary>
    public static string BootErrorFilePath { get; } = KXEngineEnv.PersistentDataPath.Sub("KXFrameWork/_BootError.txt");
}
