using Engine;
using K7;
using K7.Battle.FakeBattleServer;
using K7.BattleGUI;
using K7.BattleSystem;

namespace QinglanValley.Tests;

/// <summary>Whole battles on the screen, with the rules and the calls that they have in the game.</summary>
[Collection(WholeGame.Tests)]
public sealed class BattleTests(WholeGame game)
{
    private (bool IsWin, BattleResultInfo Result)? over;

    [Fact]
    public void A_battle_goes_from_the_first_card_to_the_result()
    {
        var screen = Start("BattlePve#test:shanfei_dao--1||shanfei_gong--1");
        Assert.True(game.Within(20, screen.IsBattling), $"The battle didn't begin: {string.Join("\n", game.Errors)}");
        Assert.Equal((4, 2), (Standing(0), Standing(1)));

        // A card asks where it shall go before it is played.
        var card = game.World.Scenes.All<CardItem>().First(card => card.CardInfo is { Type: BattleCardType.RoleSubCard } && !card.m_CardHandComponent.IsDisabled);
        card.SelectCard(default!);
        Assert.True(game.Within(10, () => BattleController.I!.Asked != BattleController.CastIndicator.Disable), "Nobody asked where the card goes");

        BattleController.I!.m_AutoBattleToggle.IsOn = true;
        screen.SetTimeScale(4, true);
        Assert.True(game.Within(60, () => screen.WinTeamId >= 0), "Nobody won");
        Assert.Equal(0, screen.WinTeamId);
        BattleController.I.m_OverPanel.m_CloseButton.Click();
        Assert.True(game.Within(5, () => over is not null), "Nobody was told");
        Assert.True(over!.Value.IsWin);
        Assert.Empty(game.Errors);

        int Standing(int team) => screen.RoleInfoDic.Values.Count(role => role.Tid == team && game.World.Scenes.All<BattleRoleView>().Any(view => view.RoleInfo == role));
    }

    [Fact]
    public void The_master_of_a_tower_speaks_before_he_fights_and_when_he_is_hurt()
    {
        var screen = Start("BattlePve#InfiniteTower:10");
        Assert.True(game.Within(30, game.IsOpen<SimpleDialogUI>), $"He didn't speak: {string.Join("\n", game.Errors)}");
        var battle = FakeLogicV2.Instance.GetBattleTask()!.Battle;
        // The pass that was under way comes to its end.
        game.Within(0.5f, () => false);
        var time = battle.BattleTime;
        game.Within(0.3f, () => false);
        Assert.Equal((true, time), (battle.IsPause, battle.BattleTime));

        Assert.True(game.Within(10, () =>
        {
            if (UIManager.Instance.GetWindow<SimpleDialogUI>() is { } dialog)
                game.World.Tap(dialog.m_BlackBg);
            return !battle.IsPause && battle.BattleTime > time;
        }), "The battle didn't go on");
        BattleLogic.GetTeam(battle, 1)!.RoleList[0].Stat.Hp = 1;
        Assert.True(game.Within(10, () => game.LastToast?.Contains('：') == true), "He didn't complain");
        Assert.Empty(game.Errors);
        screen.EndBattle();
    }

    private BattleView Start(string key)
    {
        game.Errors.Clear();
        _ = game.World.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion").Result;
        _ = game.World.Scenes.Load("Assets/Scenes/ABScenes/BattleScene", add: true).Result;
        var screen = BattleView.I!;
        screen.SetBattleCloseEvent((isWin, result) => over = (isWin, result));
        screen.CreateTeam(
            new()
            {
                TeamId = 0, TeamLevel = 20,
                Roles = [new("shi_pan", 20), new("mo_zhezhi", 20), new("qi_ye", 20), new("wen_sheng", 20)],
                Cards = [new("huichun", 3), new("fenghuo", 3), new("polu", 3), new("qingxin", 1)],
            },
            new() { TeamId = 1, IsAI = true });
        screen.StartBattle(key, "").Forget();
        return screen;
    }
}
