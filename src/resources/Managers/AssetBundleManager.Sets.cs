namespace Corvane.ResourceManager.Impl;

// Everything of a kind that lies in one bundle.
public partial class AssetBundleManager
{
    public EngineObject[]? LoadAllAsset(Type type, string path) => CanHoldSets(type, path)
        ? Given(type, path, LoadABCachedByPath(path) is { } bundle
            ? [.. bundle.KeysOf(type).Select(key => bundle.Get(key, type)).OfType<EngineObject>()]
            : null)
        : null;

    public async Task<EngineObject[]?> LoadAllAssetAsync(Type type, string path, float weight) => CanHoldSets(type, path)
        ? Given(type, path, await LoadABCachedByPathAsync(path) is { } bundle
            ? [.. (await Task.WhenAll(bundle.KeysOf(type).Select(key => LoadAsync(type, key, weight)))).OfType<EngineObject>()]
            : null)
        : null;

    public Sprite[]? LoadAssetSubAstSprite(string path, string name) => CanHoldSets(typeof(Sprite), path)
        ? Given(path, name, LoadABCachedByPath(path) is { } bundle
            ? [.. KeysNamed(bundle, name).Select(bundle.Get<Sprite>).OfType<Sprite>()]
            : null)
        : null;

    public async Task<Sprite[]?> LoadAssetSubAstSpriteAsync(string path, string name, float weight) => CanHoldSets(typeof(Sprite), path)
        ? Given(path, name, await LoadABCachedByPathAsync(path) is { } bundle
            ? [.. (await Task.WhenAll(KeysNamed(bundle, name).Select(key => LoadAsync(typeof(Sprite), key, weight)))).OfType<Sprite>()]
            : null)
        : null;

    /// <summary>By the whole key, or as people call it.</summary>
    private static IEnumerable<string> KeysNamed(Bundle bundle, string name) =>
        bundle.KeysOf(typeof(Sprite)).Where(key => key == name || Path.GetFileNameWithoutExtension(key) == Path.GetFileNameWithoutExtension(name));

    private bool CanHoldSets(Type type, string path)
    {
        CheckDisposed();
        RefuseTemplates(type, "LoadAllAsset");
        if (NotRawRES(path))
            return true;
        AssetLogger.ErrorOnce("LoadAllAsset目前不支持纯文件加载 [{0}]", path);
        return false;
    }

    private EngineObject[]? Given(Type type, string path, EngineObject[]? found)
    {
        if (found is not { Length: > 0 })
            Report(found is null ? "LoadAllAsset( [{1}], [{0}] ) failed." : "LoadAllAsset( [{1}], [{0}] ) Zero.", path, type.Name);
        else
            OnArrayLoaded(found, path, type);
        return found;
    }

    private Sprite[]? Given(string path, string name, Sprite[]? found)
    {
        if (found is not { Length: > 0 })
            Report(found is null ? "LoadAssetSubAstSprite( [{0}], [{1}]) failed." : "LoadAssetSubAstSprite( [{0}], [{1}]) Zero.", path, name);
        else
            OnSubAstLoaded(found, path, name);
        return found;
    }
}
