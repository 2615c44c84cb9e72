using KXFrameWork.RoomService;

namespace KXFrameWork.Demo.Lumo.Client;

/// <summary>The way into the shooter.</summary>
public sealed class StartLumoBehaviour : Engine.Component
{
    public const string MainScene = "Assets/Corvane2021/Corvane.Lumo/LumoMain";

    /// <summary>Where "selftests serve" has its room.</summary>
    private const string RoomOfThisMachine = "127.0.0.1:10042:0";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("StartLumoMB");

    public Button BeginGameButton = null!;

    /// <summary>Joins the room of the setting "Demo.Lumo.Room".</summary>
    public void BeginGame()
    {
        LumoSession.Room = RoomEndPoint.FromIPPortKey(AppConfigLoader.SafeLoadAppConfig("Demo.Lumo.Room", RoomOfThisMachine)!);
        logger.Info("开始启动Lumo独立演示，服务器: [{0}]", LumoSession.Room.IP_Port_Key);
        World.Scenes.Load(MainScene);
    }

    protected override void OnStart() => BeginGameButton.Clicked += BeginGame;
}
