/*
 * Checks that a launcher component in a scene brings about a battle with the right number of roles
 * on each side. Add empties the world and puts a launcher on a new object, and Begins waits for
 * the fight and accepts no errors.
 */
using Engine;
using K7.BattleGUI;

namespace App.Battles.Tests;

/// <summary>Battles that developers start from a scene.</summary>
[Collection(WholeGame.Tests)]
public sealed class LauncherTests(WholeGame game)
{
    [Fact]
    public void A_scene_with_a_launcher_becomes_a_battle()
    {
        var launcher = Add<BattleTestBooster>();
        launcher.m_IsDebugMode = true;
        Begins();
        Assert.Equal((4, 4), (Heroes(0), Heroes(1)));

        // The same launcher must be able to build its battle again, with neither missing nor
        // doubled heroes.
        launcher.ResetBattle();
        Begins();
        Assert.Equal((4, 4), (Heroes(0), Heroes(1)));
        BattleView.I!.EndBattle();
    }

    [Fact]
    public void Enemies_are_named_by_the_key_or_by_a_row()
    {
        var test = Add<BattleTestBoosterPve>();
        (test.m_TeamSelection.m_EnemyRole, test.m_TeamSelection.m_EnemyRoleLevel) = (["shanfei_dao", "shanfei_gong"], [1, 2]);
        // Names and levels are paired by position: "shanfei_gong" with 2 gives "shanfei_gong--2".
        // Cards follow after "|-|".
        Assert.StartsWith("shanfei_dao--1||shanfei_gong--2|-|huichun--1||", test.GetTestTeamInfos().Enemies, StringComparison.Ordinal);
        _ = game.World.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion", add: true).Result;
        _ = game.World.Scenes.Load("Assets/Scenes/ABScenes/BattleScene", add: true).Result;
        test.StartBattle();
        Begins();
        Assert.Equal((4, 2), (Heroes(0), Heroes(1)));
        BattleView.I!.EndBattle();

        Add<BattleTutorialBooster>().m_BattleFieldKey = "zhuyuan";
        Begins();
        // The key alone decides this number; no enemies are chosen here.
        Assert.Equal(5, Heroes(1));
        BattleView.I!.EndBattle();
    }

    private static int Heroes(int team) => BattleView.I!.RoleInfoDic.Values.Count(role => role.Tid == team);

    /// <summary>Alone in the world.</summary>
    private T Add<T>() where T : BattleLauncher, new()
    {
        game.World.Preferences.DeleteAll();
        game.Clear();
        // A copy is walked through, as closing a scene changes the list of open ones.
        foreach (var scene in game.World.Scenes.Open.ToArray())
            game.World.Scenes.Close(scene);
        var home = new SceneObject(typeof(T).Name);
        var teams = home.Add<BattleTestTeamSelection>();
        var launcher = home.Add<T>();
        if (launcher is BattleTestLauncher test)
            test.m_TeamSelection = teams;
        return launcher;
    }

    private void Begins()
    {
        // While there is no view yet the comparison is with null, and the wait goes on.
        Assert.True(game.Within(30, () => BattleView.I?.IsBattling() == true), $"The battle didn't begin: {string.Join("\n", game.Errors)}");
        Assert.Empty(game.Errors);
    }
}
