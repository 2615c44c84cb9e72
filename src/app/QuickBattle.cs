using System.Diagnostics;
using Corvane.ResourceManager;
using Engine.Desktop;
using K7;
using K7.BattleGUI;
using KXFrameWork.ConfigTable;
using RV58.Bean;

namespace QinglanValley;

/// <summary>
/// A battle at once, without a player, for those who try something out: <c>--battle beigu</c> on the command line, or
/// <c>--battle "BattlePve#InfiniteTower:10"</c>. <c>--team</c> says who fights it, by <see cref="TeamText"/>.
/// </summary>
public static class QuickBattle
{
    /// <summary>The key that the command line names; null when it asks for no battle.</summary>
    public static string? From(string[] args) => CommandLine.Option(args, "--battle");

    /// <summary>Who fights it, if the command line says so.</summary>
    public static string? TeamFrom(string[] args) => CommandLine.Option(args, "--team");

    /// <summary>Ends when the field is there and the battle begins. When there is no such battle or team, the game says so and ends.</summary>
    public static async Task Start(string key, string? team)
    {
        await BeforeSceneLoad.ColdBindAsyncWithoutBootBind(null);
        ModsAtStart.IsLoading = false;
        var home = new SceneObject(nameof(BattleTestBooster));
        var booster = home.Add<BattleTestBooster>();
        booster.m_TeamSelection = home.Add<BattleTestTeamSelection>();
        try
        {
            if (!Exists(key))
                throw new FormatException($"--battle {key}: there is no such battle");
            if (team is not null)
                booster.m_TeamSelection.ChooseMine(TeamText.Read(team, 0));
        }
        catch (FormatException e)
        {
            Console.Error.WriteLine(e.Message);
            Environment.ExitCode = 1;
            World.Current.App.Quit();
            return;
        }
        booster.m_IsDebugMode = true;
        booster.SetBattleKey(key);
        await booster.Open();
    }

    private static bool Exists(string key) => key.Split('#', ':') switch
    {
        ["BattlePve", "InfiniteTower", var floor] => InfiniteFloorBean.Get(floor) is not null,
        ["BattlePve", "FarmField", var field] => FarmFieldBean.Get(field) is not null,
        ["BattlePve", "test", ..] => true,
        ["BattleTest" or "BattlePvp" or "BattleLeitai" or "BattleLeitaiPractice"] => true,
        [.., var field] => ConfigTable.Get<BattleFieldDataBean>(field) is not null,
        _ => false,
    };

    /// <summary>Lets frames pass as fast as they do in a window, since battles keep their own time.</summary>
    public static void Watch(World world, float seconds)
    {
        var watch = Stopwatch.StartNew();
        for (var last = 0f; last < seconds;)
        {
            Thread.Sleep(10);
            var now = (float)watch.Elapsed.TotalSeconds;
            world.Step(now - last);
            last = now;
        }
    }
}
