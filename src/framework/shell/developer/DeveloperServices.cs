namespace KXFrameWork.Dynamic;

/// <summary>The services for developers. They only start on a device that is set up for them.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class DeveloperServices : AbsDynamicLinkLibraryAutoBootable<DeveloperServices>
{
    public static void Link()
    {
        if (Linked("DeveloperServices", Link))
            return;
        EngineLow.Link();
        Solo<IRemoteLog>.Bind(static () => new RemoteLog(), typeof(RemoteLog));
        OrderedManualBootLoader.Add(typeof(RemoteLog), 1034, nameof(RemoteLog), null, Prepare);
        OrderedManualBootLoader.Add(typeof(WebHostBooter), 1054, nameof(WebHostBooter), null, WebHostBooter.Do);
    }

    /// <summary>The access key and the like belong to one device, not to a build that others get.</summary>
    internal static void ReadSettings() => AppConfigLoader.Override(
        from line in KXRuntimeOptions.ReadOrDefault("Developer.txt", "").Split('\n')
        let parts = line.Split('=', 2)
        where parts.Length == 2
        select KeyValuePair.Create(parts[0].Trim(), parts[1].Trim()));

    private static void Prepare()
    {
        ReadSettings();
        PelixIceConfig.KXAppComplexInfoUpdater = KXAppComplexInfoHolder.Update;
        if (Solo<IPelixArgs>.One is not { } args)
            return;
        PelixIceConfig.SaveFile = args.DiablePellixSaveFile ? null : PlatformAware.InTemp("_PelixSvr.txt");
        PelixIceConfig.DisablePing = args.DisablePellixPing;
        PelixIceConfig.EnabledInEditor = args.EnablePellixLogInEditor;
    }
}
