/*
 * Serves battle content out of the world's assets: a folder as pairs of relative path and text, a
 * field as bytes. Folder texts pass through a check that can fall back to the asset source, and a
 * field without bytes is built from its rule.
 */
using KXProtoBuf;

namespace K7.BattleSystem;

/// <summary>The content of battles as it was packed with the game.</summary>
public sealed class BundleAssetSource(World world) : IBattleAssetSource
{
    public Task<IReadOnlyList<KeyValuePair<string, string>>> LoadAssetsInFolderAsync(string folder) => Task.Run(() =>
    {
        // The slash keeps neighbours out: folder "a/b" takes "a/b/x.yaml" as "x.yaml", but not
        // "a/bc/x.yaml".
        var top = folder + "/";
        return (IReadOnlyList<KeyValuePair<string, string>>)[..
            from key in world.Assets.Keys.Where(key => key.StartsWith(top, StringComparison.Ordinal)).Order(StringComparer.Ordinal)
            let path = key[top.Length..]
            let text = Text(key, path)
            where text is not null
            select KeyValuePair.Create(path, text)];
    });

    public byte[]? LoadField(string key) => world.Assets.Get<TextAsset>(key)?.Bytes ?? FromRule(key);

    /// <summary>What a mod has put in an asset's place counts only if it can be read.</summary>
    private string? Text(string key, string path)
    {
        var asset = world.Assets.Get<TextAsset>(key);
        // Text under the asked key is taken unread; anything else must first get through the
        // loader.
        if (asset?.Key == key)
            return asset.Text;
        try
        {
            BattleAssetLoader.Read(path, asset?.Text ?? "");
            return asset!.Text;
        }
        catch (Exception e)
        {
            DefaultLogger.One.Error("[{0}]无法读取，保持原样。{1}", asset?.Key ?? key, e.Message);
            return world.Assets.Source?.Open(key)?.Get<TextAsset>(key)?.Text;
        }
    }

    /// <summary>
    /// For "f/a.bytes" it looks for "f/a.yaml"; without that the field is null.
    /// </summary>
    private byte[]? FromRule(string key) => world.Assets.Get<TextAsset>(Path.ChangeExtension(key, ".yaml")) is { } rule
        ? DirectProtoBufTools.Serialize(BattleFieldRule.Read(rule.Text).ToCells())
        : null;
}
