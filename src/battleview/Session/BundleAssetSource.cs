/*
 * Serves battle content from packed assets: a folder's texts in ordinal key order, and fields as
 * bytes, serialized from a YAML rule when no ready one exists.
 */
using KXProtoBuf;

namespace K7.BattleSystem;

/// <summary>The content of battles as it was packed with the game.</summary>
public sealed class BundleAssetSource(World world) : IBattleAssetSource
{
    public Task<IReadOnlyList<KeyValuePair<string, string>>> LoadAssetsInFolderAsync(string folder) => Task.Run(() =>
    {
        // The slash keeps out folders that merely begin alike: "a/b" becomes "b", while "ab/c" is
        // skipped.
        var top = folder + "/";
        return (IReadOnlyList<KeyValuePair<string, string>>)[..
            from key in world.Assets.Keys.Where(key => key.StartsWith(top, StringComparison.Ordinal)).Order(StringComparer.Ordinal)
            select KeyValuePair.Create(key[top.Length..], world.Assets.Get<TextAsset>(key)!.Text)];
    });

    public byte[]? LoadField(string key) => world.Assets.Get<TextAsset>(key)?.Bytes ?? FromRule(key);

    private byte[]? FromRule(string key) => world.Assets.Get<TextAsset>(Path.ChangeExtension(key, ".yaml")) is { } rule
        ? DirectProtoBufTools.Serialize(BattleFieldRule.Read(rule.Text).ToCells())
        : null;
}
