using KXFrameWork.ConfigTable;

namespace KXFrameWork.Dynamic;

/// <summary>The config tables of a game: loaded from its files, and set up at boot.</summary>
[KXInitOnBoot(16), KXOptional]
public sealed class ConfigTableEngine : AbsDynamicLinkLibraryAutoBootable<ConfigTableEngine>
{
    [KXAutoInvokeMethod]
    public static void Link()
    {
        if (Linked("ConfigTableEngine", Link))
            return;
        ConfigTable.Link();
        PSolo<ICTDataLoader>.Bind(static () => CTDataLoaderImpl.Instance);
        if (!PlatformAware.IsEditor || KXRuntimeOptions.Has("CT_BindDeviceContextInEditor", false))
            PSolo<IBeanDictContext>.Bind(static () => BeanDictContextInDevice.Instance);
        OrderedManualBootLoader.Add(typeof(ConfigTableConfigure), 1054, nameof(ConfigTableConfigure), null, ConfigTableConfigure.Do);
    }
}
