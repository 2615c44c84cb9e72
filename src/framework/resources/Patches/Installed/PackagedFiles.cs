using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>What the game was shipped with.</summary>
public sealed class PackagedFiles
{
    private readonly Dictionary<string, string> sums = new(StringComparer.Ordinal);

    /// <exception cref="InvalidDataException">The build left no list of its files, or a damaged one.</exception>
    public PackagedFiles()
    {
        var list = World.Current.Assets.BuiltIn.Get<TextAsset>("ABMD5")
            ?? throw new InvalidDataException("热更失败，找不到ABMD5.txt，请确定StreamingAsset下没有任何资源。");
        foreach (var line in list.Text.Split('\n'))
        {
            if (line.Split('/') is [var name, var md5, ..] && !sums.TryAdd(name, md5.Replace("\r", "", StringComparison.Ordinal)))
                throw new InvalidDataException("ABMD5文件内容[{0}]重复，可能是SVN自动合并本地和远程了。".f(name));
        }
        // Tables and the like are packed by tools that the list knows nothing of.
        foreach (var file in KXEngineEnv.StreamingAssetsPath.GetTopFiles().Where(file => !sums.ContainsKey(file.Name)))
            sums.Add(file.Name, MD5Utils.GetMD5WithFilePath(file.FullName));
    }

    /// <summary>Stands for all of them together.</summary>
    public string Sum => MD5Utils.Encrypt(string.Join('\n', sums.OrderBy(static file => file.Key, StringComparer.Ordinal).Select(static file => $"{file.Key}/{file.Value}")));

    /// <summary>Null for a file that wasn't shipped.</summary>
    public string? Md5(string name) => sums.GetValueOrDefault(name);
}
