using KXFrameWork.SPojo;
using KXFrameWork.SPojo.TestCase;
using MLib.Files;
using RV58.Server.Shared;

namespace KXFrameWork.Demo.Scripts;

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
