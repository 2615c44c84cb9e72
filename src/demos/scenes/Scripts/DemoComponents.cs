using KXFrameWork.Demo.Lumo.Client;
using KXFrameWork.SPojo;
using KXFrameWork.SPojo.TestCase;
using MLib.Files;
using RV58.Server.Shared;

namespace KXFrameWork.Demo.Scripts;

/// <summary>The list of demos.</summary>
public sealed class BuildinDemoScript : Engine.Component
{
    public const string Scene = "Assets/Corvane2021/Corvane.AC/BuildSourceScene/KXBuildInDemo";

    public void GotoStartLumo() => World.Scenes.Load(StartLumoBehaviour.StartScene);
}

/// <summary>For the buttons of a scene that shows how to enter and leave a room. There is no room behind them.</summary>
public sealed class MeetingRoom : Engine.Component
{
    public void SmartJoinRoom() { }
    public void SetProps() { }
    public void StopBKSend() { }
    public void LeaveRoom() { }
    public void Disconnect() { }
}

/// <summary>Loads the data of a player that somebody saved, and saves it again.</summary>
public sealed class MWTest1Main : Engine.Component
{
    public GameData? GameData { get; private set; }

    protected override void OnStart()
    {
        var domain = SPojoDomain<GameData>.CreateSkyClient(SPojoContextCurrent.I, "NA");
        GameData = domain.LoadRoot(PlatformAware.InTemp("GameData.json").ReadAllText())!;
        var copy = PlatformAware.InTemp("GameData1.json");
        GameData.SaveStr().IndentJsonG().SaveToFile(copy);
        // All that a player has: nobody else may read it.
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(copy, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        Mini.Info("{0}已经存储", copy);
        try
        {
            DemoSPojoRoot.FullTest(outputJson: true);
        }
        catch (Exception e)
        {
            DefaultLogger.One.Fatal(e, "SPojo测试失败");
        }
        var heroes = GameData.GetDeckRoleCards(0);
        DefaultLogger.One.Info("尝试读取属性：{0}", GameData.Level);
        DefaultLogger.One.Info("TeamBuild：{0}", KXJsonFacade.ToJson(GameData.TeamBuild.ToDict()));
        DefaultLogger.One.Info("DailyFlags：{0}", KXJsonFacade.ToJson(GameData.DailyFlags.ToDict()));
        DefaultLogger.One.Info("heroCardGroup: {0}：{1}", heroes.Count(), KXJsonFacade.ToJson(heroes));
    }
}

/// <summary>Measures messages where the game runs.</summary>
public sealed class MWTestBehaviour : Engine.Component
{
    public static void ProtobufTest() => Merrow.ProtoBufTest.ProtobufProfile();
}

/// <summary>Several routines that take turns: their lines show in which frame each goes on.</summary>
public sealed class AsycUpdateTest : Engine.Component
{
    private const int Frames = 6, StartSteps = 5, UpdateSteps = 10;

    private int updateCount;

    protected override void OnStart()
    {
        DefaultLogger.Test.Info("Start()");
        Count("Start_A() #", StartSteps).Forget();
    }

    protected override void OnUpdate()
    {
        var n = updateCount++;
        if (n >= Frames)
            return;
        DefaultLogger.Test.Info("Update() #{0}", n);
        Count($"Update_A() {n}.", UpdateSteps).Forget();
    }

    private static async Task Count(string text, int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            await Frame.Next();
            DefaultLogger.Test.Info("{0}{1}", text, i);
        }
    }
}

/// <summary>Switches of an animation, for events that can name a method.</summary>
public sealed class TestAnimMixer : Engine.Component
{
    public void SetAnimationBool(string name, bool value) => Owner.Get<HybridMixer>()?.Animator.SetBool(name, value);
    public void SetAnimatorBool(string name, bool value) => Owner.Get<Animator>()?.SetBool(name, value);
}
