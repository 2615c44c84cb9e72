using Engine;
using K7.GameMap;
using K7Engine.Runtime.Event;

namespace QinglanValley.Tests;

/// <summary>Story maps as players know them: by taps, with the host that remembers what they did.</summary>
[Collection(WholeGame.Tests)]
public sealed class MapTests(WholeGame game)
{
    private readonly MapPlayer player = new(game);

    [Fact]
    public void The_gate_in_the_lobby_leads_into_the_valley_and_a_bench_back()
    {
        EnterValley();
        Assert.Equal("shanlu", player.Map);

        player.Do("裴九斤");
        player.Read();
        Assert.Equal("酒", Road("山道"));

        player.Do("石凳");
        game.Until(() => player.Map == "MainScene");
        Assert.Empty(game.Errors);
    }

    private static string Road(string name) => K7.ServerAPI.GameHostApiCtrl.Current!.Root!.RpgData.GetDomainParas().GetString(name);

    private void EnterValley()
    {
        game.NewPlayer();
        game.World.Complete(LobbyScene.Open());
        // Without what a newcomer is told first.
        game.Clear();
        game.Wait(0.3f);
        game.Tap(game.World.Scenes.First<ValleyGate>()!);
        game.Until(() => player.Map != "MainScene" && player.IsFree);
        game.Wait(0.5f);
    }
}
