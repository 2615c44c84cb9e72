using Corvane.ResourceManager;

namespace KXFrameWork.Common;

/// <summary>Places that a document from a server may name.</summary>
internal static class ConfinedPath
{
    /// <summary>The settings that decide who gets into the game, where its lines go and whose code it runs.</summary>
    private static readonly string[] ownSettings = ["Developer.txt", "HotPatchFolder.txt", "UpdateServer.txt", "_PelixSvr.txt"];

    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXRemote");

    /// <summary>A file that only somebody at this machine may write, empty or delete, wherever it lies.</summary>
    public static bool IsOwnSetting(string name) => ownSettings.Contains(name, StringComparer.OrdinalIgnoreCase);

    /// <summary>The path below the folder; null, with a warning, for one that leads anywhere else or isn't for documents.</summary>
    public static string? In(string root, string name)
    {
        try
        {
            var path = SafePath.Below(root, name);
            if (IsOwnSetting(Path.GetFileName(path)))
                throw new InvalidDataException($"[{name}]只能在本机设置");
            for (var at = path; at.Length > root.Length; at = Path.GetDirectoryName(at)!)
            {
                // A link could lead out again.
                if (Path.Exists(at) && File.GetAttributes(at).HasFlag(FileAttributes.ReparsePoint))
                    throw new InvalidDataException($"[{at}]是链接，拒绝使用");
            }
            return path;
        }
        catch (InvalidDataException e)
        {
            logger.Warn("忽略远程配置的一项：{0}", e.Message);
            return null;
        }
    }
}
