using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.AppSupport;
using KXFrameWork.Reflection;
using QinglanValley;

namespace KXFrameWork.Dynamic;

/// <summary>The game's own link: everything below it, and who answers what the libraries ask.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class EngineAC : AbsDynamicLinkLibraryAutoBootable<EngineAC>
{
    public static void Link()
    {
        if (Linked("EngineAC", Link))
            return;
        ConfigTableHost.ScanService = TolvarCenter.ScanType;
        ConfigTableHost.ManualHotPatchFolder = static () => KXEngineEnv.ManualHotPatchFolder;
        EngineHigh.LinkAbove = EngineSetup.Link;
        EngineHigh.Link();
        DeveloperServices.Link();

        PSolo<IKnowCTProtobufTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
        PSolo<IKnowBaseBeanTopTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
        KnowRootSPojoTypes.Bind();
        Solo<IExtraObjectsToWarmUpPBDefault>.Bind(ExtraObjectsToWarmupPBDefault.Instance);
        if (!KXRuntimeOptions.Has("PBBoostRegisterByReflection"))
        {
            Solo<IDefaultProtobufBooster>.Bind(static () => new DefaultProtoBufBoost_AutoGen(), typeof(DefaultProtoBufBoost_AutoGen));
            Solo<ICTProtobufBooster>.Bind(static () => new CTProtoBufBoost_AutoGen(), typeof(CTProtoBufBoost_AutoGen));
        }
        Solo<IBattleAssetSource>.Bind(new BundleAssetSource(World.Current));
        Solo<IGameWindows>.Bind(new GameWindows());
        Solo<IPBCloneTestSetup>.Bind(PBCloneTestSetup.Instance);
        Solo<IAsyncHelper, AsyncHelperByFrameTask>.Bind();
        Solo<IMainThreadDispatcher, MainThreadPosterByFrameTask>.Bind();

        QinglanValley.ScreenScripts.Bind();
        Scripts.GameMap.MapScenes.Bind();

        IOCParamComplex<BooterArgsSetter>.BindAllSolo();
        BooterArgsSetter.AppBindAllSolos();
        DeveloperTests.LinkIfAsked();
    }
}
