using KXProtoBuf;

namespace K7.BattleSystem;

/// <summary>The content of battles as it was packed with the game.</summary>
public sealed class BundleAssetSource(World world) : IBattleAssetSource
{
    public Task<IReadOnlyList<KeyValuePair<string, string>>> LoadAssetsInFolderAsync(string folder) => Task.Run(() =>
    {
        var top = folder + "/";
        return (IReadOnlyList<KeyValuePair<string, string>>)[..
            world.Assets.Open
                .SelectMany(bundle => bundle.Keys.Where(key => key.StartsWith(top, StringComparison.Ordinal)).Select(key => (bundle, key)))
                .OrderBy(file => file.key, StringComparer.Ordinal)
                .Select(file => KeyValuePair.Create(file.key[top.Length..], file.bundle.Get<TextAsset>(file.key)!.Text))];
    });

    public byte[]? LoadField(string key) => world.Assets.Get<TextAsset>(Path.ChangeExtension(key, ".yaml")) is { } rule
        ? DirectProtoBufTools.Serialize(BattleFieldRule.Read(rule.Text).ToCells())
        : null;
}
