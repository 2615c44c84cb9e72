using System.Globalization;
using KXFrameWork.Basalt;
using KXFrameWork.Demo.Lumo.SharedData;
using KXFrameWork.Demo.Scripts;

namespace KXFrameWork.Demo.Lumo.Client;

/// <summary>The way into the shooter.</summary>
public sealed class StartLumoBehaviour : Engine.Component
{
    public const string StartScene = "Assets/Corvane2021/Corvane.Lumo/StartLumo";
    public const string MainScene = "Assets/Corvane2021/Corvane.Lumo/LumoMain";

    private const string Title = "Lumo独立演示";
    private const int MostPlayers = 5, RoomExpireMS = 20_000, NoUserExpiredMS = 30_000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("StartLumoMB");

    public Button BeginGameButton = null!;

    /// <summary>Who finds rooms: "selftests serve" does, too.</summary>
    private static string Server => Setting("Server", "http://127.0.0.1:10042");
    private static string UserName => Setting("UserName", "editor");
    private static string RoomName => DateTime.UtcNow.ToString(CultureInfo.InvariantCulture).MD5ShortG();

    /// <summary>Signs in first.</summary>
    public void BeginGame()
    {
        logger.Info("开始启动Lumo独立演示，服务器: [{0}]", Server);
        BasaltRoomFacade.StartGameQuick(
            Title, Server, Server, ConstSettings.ROOM_LOGIC_KEY, MostPlayers, RoomExpireMS,
            static () => new LumoLogicSetupType { KCPSummarySendURL = BasaltClientConfig.IdServerURL, Token = BasaltClientConfig.Token, NoUserExpiredMS = NoUserExpiredMS },
            Go(MainScene), Go(StartScene), UserName, Setting("Password", ""), forceCreateNewRoom: false, RoomName);
    }

    /// <summary>Over a hub, and without.</summary>
    public void BeginGameVesper()
    {
        logger.Info("开始启动Lumo独立演示，服务器: [{0}]", Server);
        VesperRoomFacade.StartGameQuick(
            Title, "signalr:" + Server, ConstSettings.ROOM_LOGIC_KEY, RoomName, MostPlayers, RoomExpireMS,
            static () => new LumoLogicSetupType { NoUserExpiredMS = NoUserExpiredMS }, forceCreateNewRoom: false, UserName,
            Go(MainScene), Go(StartScene)).CatchAndLog(logger).NoOp();
    }

    /// <summary>Back to the list of demos.</summary>
    public void GotoBuildinDemo() => World.Scenes.Load(BuildinDemoScript.Scene);

    protected override void OnStart()
    {
        // Whoever tries links here changes what is logged, too.
        XmlLogHelper.AutoRefreshXmlLogConfig();
        BeginGameButton.Clicked += BeginGame;
    }

    private static string Setting(string name, string otherwise) => AppConfigLoader.SafeLoadAppConfig("Demo.Lumo." + name, otherwise)!;

    /// <summary>Rooms are found on any thread.</summary>
    private Action Go(string scene)
    {
        var world = World;
        return () => world.MainThread.Post(() => world.Scenes.Load(scene));
    }
}
