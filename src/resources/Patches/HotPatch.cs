namespace Corvane.ResourceManager;

/// <summary>Files that came after the game was installed.</summary>
public static partial class HotPatch
{
    /// <summary>Where the newest copy of a packaged file lies.</summary>
    public static string GetABFilePath(string abName) => TryGetFilePathInPatch(abName) ?? KXEngineEnv.InStreamingAssetsFolder(abName);

    /// <summary>Null when the packaged copy is the newest.</summary>
    public static string? TryGetFilePathInPatch(string abName) => null;
}
