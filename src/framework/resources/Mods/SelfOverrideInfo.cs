using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// How the game moves and removes assets of its own: "Assets/New/ > Assets/Old/" offers what is in one folder under the keys of
/// another, "> Assets/Gone/" removes all keys that begin so.
/// </summary>
public sealed class SelfOverrideInfo
{
    private readonly List<(string Sub, string Base)> moved = [];
    private readonly List<string> removed = [];

    public SelfOverrideInfo(string file)
    {
        foreach (var line in ModTextFile.Lines(file.ReadAllLines(), "--"))
        {
            var sides = line.Split('>', 2);
            var (sub, @base) = (sides[0].Trim(), sides[^1].Trim());
            if (sub.Length > 0)
            {
                Mini.ThrowIfTrue(InValidPath(sub) || InValidPath(@base), "override文件定义有误 [{0}] [{1} > {2}]", file, sub, @base);
                moved.Add((sub, @base));
            }
            else
            {
                Mini.ThrowIfFalse(@base.StartsWithG("Assets/"), "override文件定义有误 [{0}] [> {1}]", file, @base);
                removed.Add(@base);
            }
        }
    }

    /// <param name="toReplace">The key under which it is offered instead, if there is one.</param>
    public void Check(string path, out bool deleted, out string? toReplace)
    {
        deleted = removed.Exists(path.StartsWithG);
        toReplace = !deleted && moved.FindLast(one => path.StartsWithG(one.Sub)) is { Sub: not null } last ? last.Base + path[last.Sub.Length..] : null;
    }

    /// <summary>The key of a folder.</summary>
    public static bool ValidPath(string p) => p.StartsWithG("Assets/") && p.EndsWith('/') && !p.Contains('\\');

    public static bool InValidPath(string p) => !ValidPath(p);
}
