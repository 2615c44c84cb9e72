/*
 * Starts the game's framework inside the host and loads the game's tables from a content folder.
 * Boot sets the boot action, which runs Link, before it calls the boot loader; the bindings
 * follow, and the tables come last.
 */
using KXFrameWork.ConfigTable.AppSupport;
using KXFrameWork.Rpc.Impl;

namespace GameHost.Hosting;

/// <summary>Links what the game host needs, and loads the game's tables.</summary>
internal sealed class HostLink : AbsDynamicLinkLibrary<HostLink>
{
    public static void Boot(string content)
    {
        BootLoaderConfig.ManulBootAction = () =>
        {
            Link();
            OrderedManualBootLoader.Do();
        };
        BootLoader.Toucher.Do("GameHost");
        CT.EnableSubBeanIndex = true;
        PSolo<IKnowCTProtobufTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
        PSolo<IKnowBaseBeanTopTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
        // Bound before InitSync, with the folder StreamingAssets below the content as its root.
        Solo<IBinaryResourceLoader>.Bind(new FolderResourceLoader(Path.Combine(content, "StreamingAssets")));
        if (ConfigTable.Instance.InitSync(null, null) != LoadStatus.OK)
            throw new InvalidDataException($"The game's tables in {content} can't be loaded");
    }

    private static void Link()
    {
        // Once Linked answers true for this name, none of the steps below is repeated.
        if (Linked("GameHost"))
            return;
        KXFrameWork.Dynamic.MLib.Link();
        ContainerLink.Link();
        XmlLogALiLogAdapter.Link();
        KXRPC.Link();
        ConfigTableEngine.Link();
        // The key comes from the environment; without that variable the constructor is given null.
        Solo<IHasTDESLocalKey>.Bind(new ShippedFileKey(Environment.GetEnvironmentVariable("ShippedFileKey")));
        RpcStringServiceConfig.DisableUpDown();
        Utils.DisableCompact = true;
        DorrinContext.Default.AddAssemblies("GameHost", typeof(GameData).Assembly, typeof(HostLink).Assembly);
    }
}
