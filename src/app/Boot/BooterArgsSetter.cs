using System.Text.Json.Serialization.Metadata;
using K7.Battle;
using K7.Battle.FakeBattleServer;
using K7.BattleGUI;
using K7.GameMap;
using K7.ServerAPI;
using K7Engine;
using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.AppSupport;
using KXFrameWork.Scut;
using QinglanValley;
using RV58;

namespace KXFrameWork.Common;

/// <summary>This game's answers.</summary>
public sealed class BooterArgsSetter : IOCParamComplex<BooterArgsSetter>, ISCutArgs, IUDPPingHelperArgs
{
    /// <summary>Their types are known by name, and their services can be called.</summary>
    private static readonly Type[] _DTOScanAssemblies =
        [typeof(KXAppEngine), typeof(KXRemoteConfigUpdater), typeof(KXFrameWork.Rpc.KXRPC), typeof(KnowRootSPojoTypes), typeof(KnowBaseBeanTypesImpl), typeof(BooterArgsSetter),
        typeof(SPvpBattleServerAgent), typeof(K7.FieldInfo), typeof(K7.BattleGUI.BattleView), typeof(K7.ServerAPI.GameHostService),
        typeof(Corvane.ResourceManager.HotPatchRPCService)];

    public bool ForceOldProtocol => false;
    public int NetTongjiInterval => 60;
    public bool EnableUPPingHelper => true;

    protected override void SetArgsByApp()
    {
        CT.EnableSubBeanIndex = true;
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = true;
        EnableBeanDictRPCService = true;
        // One line for each scene tells who is asked for help how much memory the game takes.
        PhoneMemUtils.ComplexStringAlways = true;

        // Without a host nothing is asked for.
        if (AppConfigLoader.SafeLoadAppConfig("LogHost", "") is { Length: > 0 } host)
        {
            EnableRemoteConfig = true;
            RemoteConfigURL = host + "/K7/202107/DefaultRemoteConfig.json";
            RemoteConfigURL4Device = host + "/K7/RemoteConfigs/{0}.json";
            XmlLogURLS = [$"{host}/K7/XmlLog/{PlatformAware.DeviceId}.xml", host + "/K7/202107/XmlLogWeb.xml"];
        }
        else
            // Nobody collects the names of calls either.
            KXFrameWork.Common.TolvarConfig.DisableKXMethodStringRegister = true;
        AliLogStore = "vozazivaru1";
        PreloadLoggers =
        [
            "Booter", "mem", "KXRemote", "KXDNS", "Version", "SvrCall", "GSOCK", "AClient", "ProtoBuf", "CTProtoBuf", "GSOCKB",
            "QuillJson", "GSOCKTJ", "HotPatch", "Perf", "RLoader", "MODFacade", "ABM", "DefaultE", "Default", "AM", "MODDict",
            "TemplatePool", "CT", "CTable", "Unloader", "XmlLog", "SPojo", "ChannelPay", "Submit", "ValueUtils", "ArrayPool",
            "ClassicBattleExecutorImpl", "devconfig",
        ];
        if (!KXRuntimeOptions.Has("No_FastJson"))
            FastJsonGeneratedResolvers = [new DefaultJsonTypeInfoResolver()];
        AppVersionKey = "初始";
        DesKey = new ShippedFileKey(Environment.GetEnvironmentVariable("ShippedFileKey")).Key;
        PrefabPoolConfig = ConStr.TemplatePoolConfig;
        AddAssemblies([.. _DTOScanAssemblies.Select(type => type.Assembly).Distinct()]);
        MainMenuSceneName = "Title";
        AppIceBind = AppIceBindImpl;
        LuaUpdated = static () => { };
        NoPublicMod = true;
        ExtraTypeExts = new Dictionary<Type, string[]> { [typeof(Timeline)] = [".playable"] };
        WebHostDefaultServerPort = WebHostPortHelper.SafeGetWebHostPort;
        DisablePellixPing = !WebHostPortHelper.CanRunReal();
    }

    /// <summary>What the game sets for the whole program.</summary>
    public static void AppBindAllSolos()
    {
        World.Current.Time.TargetFrameRate = KXAppEngine.IsEditor ? -1 : 60;
        Solo<ISCutArgs>.Bind(Instance);
        Solo<IUDPPingHelperArgs>.Bind(Instance);
        Solo<IActionClientContext>.Bind(static () => new ActionClientContext(), typeof(ActionClientContext));
        Solo<IActionClientDefaultErrorHandler>.Bind(TrapActionClientDefaultErrorHandler.Instance);
        ScutServerAgent.Connect = static url => new ActionCalls(ActionClientFactory.Create(url));
        Solo<IServerAgent>.Bind(ScutServerAgent.Instance);
        Solo<IGameContent>.Bind(new NewestContent());
        Solo<IBattleStartListener>.Bind(new BattleStartListener());
        BattleController.HasUnlockedSpeed = static () => GameHostApiCtrl.Current?.Root?.HasUnlockSpeedBattle() ?? false;
        // From then on the host refuses all that the player does.
        GameHostService.OnMsgFromServer += static (_, message) =>
        {
            if (message.Type == PushMsgType.Logout)
                UITools.ShowConfirmBox(message.Msg ?? "", static () => GameEventManager.Instance.Send(ClientEventID.Logout));
        };
        BonusHelper.Clicked = static bonus =>
            LuaExecutor.ExecuteLuaFileSimple("bonus/on_select_bonus", args: new Dictionary<string, object> { ["bonus"] = bonus });
    }

    /// <summary>What a game that plays needs.</summary>
    private static void AppIceBindImpl()
    {
        OnPlayInvoker.DoIfPlayAndRegister(static () =>
        {
            var isFake = World.Current.Scenes.Only<IsFakeServer>() is not null;
            Global<IBattleAgentV2>.Set(isFake ? static () => new FakeAgentV2() : static () => new SPvpBRClientV2(), autoResetWhenplay: false, afterBooted: false);
        });
    }
}
