namespace Corvane.ResourceManager;

// Which copy of a mod counts when there are several.
public static partial class ResourceLoaderConfig
{
    private static bool loadFromBundles;

    /// <summary>An editor may take assets from where they are authored; a player never can.</summary>
    public static bool LoadFromABAlways
    {
        get => !KXEngineEnv.IsEditor || loadFromBundles;
        set
        {
            Mini.ThrowIfFalse(value || KXEngineEnv.IsEditor, "MW程序编写错误,LoadFromABAlways在非编辑器下只能是true");
            if (loadFromBundles == value)
                return;
            loadFromBundles = value;
            if (ResourceLoaderStatus.Started)
                ResourceLoaderCtrl.FullyRestartResourceLoader_DevOnly("LoadFromABAlways变更");
        }
    }

    public static bool StreamedModFirst => StreamedModFirstUD ?? KXRuntimeOptions.Has("RL_StreamedModFirst");
    public static bool ExternalModFirst => ExternalModFirstUD ?? KXRuntimeOptions.Has("RL_ExternalModFirst");
}
