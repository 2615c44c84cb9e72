namespace MLib.Files;

public static class EasySyncEx
{
    /// <summary>
    /// Makes a folder the same as another one, without its hidden files: copies what is new or changed and deletes all else.
    /// </summary>
    public static void Mirror(string src, string dst, IKXLogger? logger = null)
    {
        var results = new SyncEx(src, dst) { Logger = logger }.Start(new() { ExcludeHidden = true, DeleteFromDest = true });
        logger?.Info(results.Info);
    }
}
