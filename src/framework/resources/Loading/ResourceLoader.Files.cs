namespace Corvane.ResourceManager;

// Straight from bundle files, past mods and index. Old code still does this.
public static partial class ResourceLoader
{
    [Obsolete("请不要直接使用AssetBundle")]
    public static Bundle? LoadFromHotpatchingFile(string file) => OpenFile(file);

    /// <param name="path">The asset, if it isn't called like the file.</param>
    [Obsolete("请使用LoadAsset<TextAsset>")]
    public static string LoadAssetbundleText(string file, string? path)
    {
        var key = string.IsNullOrEmpty(path) ? file : path;
        var bundle = World.Current.Assets.OpenBundle(HotPatch.GetABFilePath(file)) ?? throw new FileNotFoundException(file);
        return bundle.Get<TextAsset>(key)?.Text ?? throw new KeyNotFoundException($"{file} has no text {key}");
    }

    /// <summary>What is built in, unless the bundle has something of the same name.</summary>
    [Obsolete("请不要使用这个函数")]
    public static IEnumerable<T> LoadAllResourceCombineAssetBundle<T>(string resourceName, string assetbundleName) where T : EngineObject
    {
        var assets = World.Current.Assets;
        var bundle = assets.OpenBundle(HotPatch.GetABFilePath(assetbundleName)) ?? throw new FileNotFoundException(assetbundleName);
        var builtIn = assets.BuiltIn.KeysOf(typeof(T)).Where(key => key.StartsWithG(resourceName)).Select(assets.BuiltIn.Get<T>).OfType<T>();
        return bundle.All<T>().Concat(builtIn).DistinctBy(static asset => asset.Name);
    }

    internal static Bundle? OpenFile(string file)
    {
        ABMAbstract.BundleLogger.Info("AB [{0}] 被废止Loading...", file);
        var bundle = World.Current.Assets.OpenBundle(HotPatch.GetABFilePath(file.ToLowerInvariant()));
        if (bundle is null)
            ABMAbstract.BundleLogger.Error("AB [{0}] 被废止 Load Failed. ", file);
        else
            ABMAbstract.BundleLogger.Info("AB [{0}] 被废止 Loaded.", file);
        return bundle;
    }
}
