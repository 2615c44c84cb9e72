using KXFrameWork.Basalt;
using KXFrameWork.Net;
using KXFrameWork.Scut;

namespace KXFrameWork.Dynamic;

/// <summary>Everything between the framework and a game: tables, resources, saves, and the remote configuration that sets them.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class EngineSetup : AbsDynamicLinkLibraryAutoBootable<EngineSetup>
{
    public static void Link()
    {
        if (Linked("EngineSetup", Link))
            return;
        CrossPlatform.Link();
        EngineLow.Link();
        ResourceLoader.Link();
        ConfigTableEngine.Link();
        Saveable.Link();
        KCP.Link();
        ScutClient.Link();
        Solo<IBasaltRoomSetupRestAPI>.Bind(BasaltRoomSetupEngineImpl.Instance);
        Solo<IScutSocketOptionsDevOnly>.Bind(ScutSocketOptEngineImpl.Instance);
        if (KXRuntimeOptions.Has("Scut_PostGameActionCallback"))
            Solo<IGameActionCallbackRunner>.Bind(GameActionCallbackRunnerImpl.Instance);
        OrderedManualBootLoader.Add(typeof(SpecialVersionBooter), 2048, nameof(SpecialVersionBooter), null, SpecialVersionBooter.Do);
        OrderedManualBootLoader.Add(
            typeof(KXRemoteConfigBooter), 4098, nameof(KXRemoteConfigBooter), KXRemoteConfigBooter.Enable_Do, KXRemoteConfigBooter.Do);
    }
}
