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
