using K7.BattleSystem;
using KXFrameWork.ConfigTable.AppSupport;

namespace GameHost.Hosting;

/// <summary>Links what the game host needs, and loads the game's tables.</summary>
internal sealed class HostLink : AbsDynamicLinkLibrary<HostLink>
{
    private const int DaysOfLogs = 3;

    /// <param name="links">What else the process needs.</param>
    public static void Boot(HostOptions options, params Action[] links)
    {
        KXBasicConfig.NoLogo = true;
        Dorrin.Boot(DorrinContext.Default);
        Solo<IDorrin>.Bind(DorrinContext.Default);
        BootLoaderConfig.ManulBootAction = () =>
        {
            Link();
            Array.ForEach(links, link => link());
            OrderedManualBootLoader.Do();
        };
        BootLoader.Toucher.Do("GameHost");
        Mini.ClearLogFile(XmlLogConfigFile.Folder, TimeSpan.FromDays(DaysOfLogs));
        CT.EnableSubBeanIndex = true;
        PSolo<IKnowCTProtobufTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
        PSolo<IKnowBaseBeanTopTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
        Solo<IBinaryResourceLoader>.Bind(new FolderResourceLoader(Path.Combine(options.Content, "StreamingAssets"), options.Newer));
        PSolo<ICTDataLoader>.Bind(CTDataLoaderImpl.Instance);
        Solo<IBattleAssetSource>.Bind(new FolderAssetSource(options.Battles ?? Path.Combine(options.Content, "Battles")));
        if (KXFrameWork.ConfigTable.ConfigTable.InitSync(null) != LoadStatus.OK)
            throw new InvalidDataException($"The game's tables in {options.Content} can't be loaded");
        // New places and journeys are all that it has to know of mods. It fights ranked matches, and gives players what they keep: a game's
        // chapter that a mod puts into another story would leave behind what the player carries in it.
        KXFrameWork.ConfigTable.ConfigTable.Instance.TypesOfMods = [typeof(RpgChapterBean), typeof(RpgSceneBean), typeof(RecordBean)];
        // The first one with a new key has it, and that is to be the last mod.
        foreach (var file in options.ModTables is { } list ? File.ReadLines(list).Reverse() : [])
            if (KXFrameWork.ConfigTable.ConfigTable.Instance.AddMod(File.ReadAllBytes(file), file) != LoadStatus.OK)
                throw new InvalidDataException($"The rows in {file} can't be loaded");
    }

    private static void Link()
    {
        if (Linked("GameHost"))
            return;
        KXFrameWork.Dynamic.MLib.Link();
        ContainerLink.Link();
        NJson.Link();
        XmlLogALiLogAdapter.Link();
        KXRPC.Link();
        KXFrameWork.Dynamic.ConfigTable.Link();
        KXFrameWork.Dynamic.Saveable.Link();
        Solo<IHasTDESLocalKey>.Bind(new ShippedFileKey(Environment.GetEnvironmentVariable("ShippedFileKey")));
        RpcStringServiceConfig.DisableUpDown();
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = true;
        // What thousands of players share takes 16 MB, and here is one.
        KXFrameWork.Net.KCPGlobalOptions.KCPSegmentPoolSizeInServer = 0;
        DorrinContext.Default.AddAssemblies("GameHost", typeof(GameData).Assembly);
        DorrinTolvarDefault.AddTypes([.. typeof(HostLink).Assembly.GetTypes().Where(type => type.IsDefined(typeof(KXServiceAttribute), false))]);
    }
}
