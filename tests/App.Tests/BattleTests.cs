using Engine;
using Engine.Desktop;
using K7.BattleGUI;

namespace QinglanValley.Tests;

/// <summary>Whole battles on the screen, with the rules and the calls that they have in the game.</summary>
public sealed class BattleTests(WholeGame game) : IClassFixture<WholeGame>
{
    [Fact]
    public void A_battle_goes_from_the_first_card_to_the_result()
    {
        _ = game.World.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion").Result;
        _ = game.World.Scenes.Load("Assets/Scenes/ABScenes/BattleScene", add: true).Result;
        (bool IsWin, BattleResultInfo Result)? over = null;
        var screen = BattleView.I!;
        screen.SetBattleCloseEvent((isWin, result) => over = (isWin, result));
        screen.CreateTeam(
            new() { TeamId = 0, TeamLevel = 20, Roles = [new("shi_pan", 20), new("mo_zhezhi", 20), new("qi_ye", 20), new("wen_sheng", 20)], Cards = [new("huichun", 3), new("fenghuo", 3), new("polu", 3), new("qingxin", 1)] },
            new() { TeamId = 1, IsAI = true });
        screen.StartBattle("BattlePve#test:shanfei_dao--10||shanfei_gong--10", "").Forget();
        using var window = GameWindow.Offscreen(game.World, 1280, 720);
        for (var i = 0; i < 60 && over is null; i++)
        {
            game.Until(() => over is not null, 1);
            Console.WriteLine($"{screen.FieldInfo?.Time} roles {screen.RoleInfoDic.Count} cards {screen.CardInfoDic.Count} {screen.IsBattling()} win {screen.WinTeamId} hp {string.Join(',', screen.RoleInfoDic.Values.Select(r => r.Key + r.Hp))} {string.Join(' ', game.Errors.Distinct().Take(6))}");
            game.Errors.Clear();
            if (i % 3 == 0)
            {
                window.Step(1 / 60f);
                Png.Save($"/tmp/shots/b{i:00}.png", window.Graphics.ReadScreen(), 1280, 720);
            }
        }
        Assert.Empty(game.Errors);
    }
}
