using Corvane.ResourceManager;

namespace KXFrameWork.Common;

/// <summary>Places that a document from a server may name.</summary>
internal static class ConfinedPath
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXRemote");

    /// <summary>The path below the folder; null, with a warning, for one that leads anywhere else.</summary>
    public static string? In(string root, string name)
    {
        try
        {
            var path = SafePath.Below(root, name);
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
