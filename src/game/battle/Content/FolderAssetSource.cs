/*
 * Serves battle content straight from a folder: asset texts as pairs of path and content, and the
 * cells of a field as bytes, built from its authored rule if need be.
 */
namespace K7.BattleSystem;

/// <summary>Reads authored content as it lies on the disk, for tools and servers.</summary>
/// <param name="root">The folder that holds "Assets".</param>
public sealed class FolderAssetSource(string root) : IBattleAssetSource
{
    public Task<IReadOnlyList<KeyValuePair<string, string>>> LoadAssetsInFolderAsync(string folder) => Task.Run(() =>
    {
        var top = Path.Combine(root, folder);
        // Ordinal order keeps the result the same under any culture. Paths get '/' because
        // BattleAssetLoader.Read cuts the kind's folder off at the first one.
        return (IReadOnlyList<KeyValuePair<string, string>>)[..
            Directory.EnumerateFiles(top, "*.yaml", SearchOption.AllDirectories)
                .Order(StringComparer.Ordinal)
                .Select(file => KeyValuePair.Create(Path.GetRelativePath(top, file).Replace('\\', '/'), File.ReadAllText(file)))];
    });

    public byte[]? LoadField(string key)
    {
        var cells = Path.Combine(root, key);
        if (File.Exists(cells))
            return File.ReadAllBytes(cells);
        // Ready cells win over a rule of the same name, which is turned into the same serialized
        // form.
        var rule = Path.ChangeExtension(cells, ".yaml");
        return File.Exists(rule) ? DirectProtoBufTools.Serialize(BattleFieldRule.Read(File.ReadAllText(rule)).ToCells()) : null;
    }
}
