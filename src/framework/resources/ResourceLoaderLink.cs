/*
 * Connects the resource loader at boot: it links the two libraries it builds on, binds the
 * implementations of three interfaces and queues ResourceLoaderBooter.Do for later.
 */
using Corvane.ResourceManager;

namespace KXFrameWork.Dynamic;

/// <summary>What patches and mods mean for the tables, and the loader's settings. Nothing is loaded yet.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class ResourceLoader : AbsDynamicLinkLibraryAutoBootable<ResourceLoader>
{
    public const string RLVer = "2022-0706反向MOD";

    public static void Link()
    {
        // Keeps a repeated call from binding again and from adding the event handler twice.
        if (Linked("ResourceLoader", Link))
            return;
        CrossPlatform.Link();
        EngineLow.Link();
        Solo<IModHelper, ModHelperExtern>.Bind();
        Solo<IBinaryResourceLoader, BinaryResourceLoaderExtern>.Bind();
        Solo<IKnowManualHotPatch, KnowHotPatchImpl>.Bind();
        OrderedManualBootLoader.Add(typeof(ResourceLoaderBooter), 1024, nameof(ResourceLoaderBooter), null, ResourceLoaderBooter.Do);
        ApplicationEventHub.OnEngineLoaded += static isFirst =>
        {
            // Only the first engine load in the editor clears the index cache file.
            if (isFirst && KXEngineEnv.IsEditor)
                FileSysAssetFinderEditor.AssetIndexInfo.ClearCacheFile();
        };
    }
}
