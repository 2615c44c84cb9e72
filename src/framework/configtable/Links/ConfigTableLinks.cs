using KXFrameWork.ConfigTable;

namespace KXFrameWork.Dynamic;

/// <summary>The config tables.</summary>
[KXInitOnBoot(16), KXOptional]
public sealed class ConfigTable : AbsDynamicLinkLibraryAutoBootable<ConfigTable>
{
    public const string CTVer = "2022.1211_UseV2IfExists";

    [KXAutoInvokeMethod]
    public static void Link()
    {
        if (Linked("ConfigTable", Link))
            return;
        ConfigTableHost.LinkLibraries?.Invoke();
        PSolo<IConfigTableService>.Bind(static () => new ConfigTableExtern());
        if (PlatformAware.EngineContext)
            Solo<IConfigTableService>.Bind<ConfigTableExtern>();
    }
}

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
