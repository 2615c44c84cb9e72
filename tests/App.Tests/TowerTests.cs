/*
 * Follows the tower from its panel through an ordered battle to reward or defeat, without
 * fighting. The constructor makes a new player and listens to four game events, whose handlers
 * write a journal and keep the last battle order. A test taps the start button, which must raise
 * that order, then calls its finish callback with the result it wants. After that it checks
 * windows, money and the sequence in the journal.
 */
using K7;
using K7.BattleSystem.ServerShared;
using K7Engine.Runtime.Event;
using K7.ServerAPI;
using RV58.Bean;
using RV58.Server.Shared;
using Scripts.GUI.Logic;

namespace QinglanValley.Tests;

/// <summary>The main road, as far as battles: those are only ordered here, and end as the test says.</summary>
[Collection(WholeGame.Tests)]
public sealed class TowerTests : IDisposable
{
    private readonly WholeGame game;
    private readonly GameData player;
    /// <summary>
    /// The handlers add one line per event, so comparing the list checks order as well as number.
    /// </summary>
    private readonly List<string> events = [];
    private BattleWarp? order;

    public TowerTests(WholeGame game)
    {
        this.game = game;
        player = game.NewPlayer();
        // Whoever has been here before isn't welcomed again.
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_main", "1"));
        GameEventManager.Instance.AddEventListener<string>(ClientEventID.OnStartInfiniteTowerBattle, Started);
        GameEventManager.Instance.AddEventListener<BattleWarp>(ClientEventID.BattleStart, Ordered);
        GameEventManager.Instance.AddEventListener<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, Finished);
        GameEventManager.Instance.AddEventListener(ClientEventID.TriggerGuide, Guide);
    }

    /// <summary>
    /// The event manager is shared and xUnit makes a new instance for each test. Handlers left
    /// behind would go on writing to the journals of finished tests, so each one added in the
    /// constructor is removed with the same types and event.
    /// </summary>
    public void Dispose()
    {
        GameEventManager.Instance.RemoveEventListener<string>(ClientEventID.OnStartInfiniteTowerBattle, Started);
        GameEventManager.Instance.RemoveEventListener<BattleWarp>(ClientEventID.BattleStart, Ordered);
        GameEventManager.Instance.RemoveEventListener<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, Finished);
        GameEventManager.Instance.RemoveEventListener(ClientEventID.TriggerGuide, Guide);
    }

    [Fact]
    public void A_won_floor_pays_tells_what_it_opened_and_leads_to_the_next()
    {
        // Floors 1 and 2 are won directly at the host, so the panel opens at floor 3.
        for (var floor = 1; floor < 3; floor++)
            game.World.Complete(GameHostApiCtrl.Current!.WinInfiniteFloor());
        var panel = game.Open<InfiniteTowerPanel>();
        var money = player.Money;
        game.Tap(panel.m_BattleDetailWidget.m_StartBattleButton);
        Assert.Equal((BattleWarp.Type.InfinityTower, "3", 4), (order!.BattleType, order.BattleKey, order.Player!.Roles.Count));

        End(isWin: true);
        game.Until(() => game.Question is not null);
        // No "guide" may stand here yet: it is expected only after the bonus window has been
        // closed.
        Assert.Equal(["start 3", "order", "won 3"], events);
        Assert.Equal(money + InfiniteFloorBean.Get("3")!.FirstMoney, player.Money);
        Assert.Equal("恭喜通关，您已解锁副本旧钱庄·前柜", game.Question);
        game.Answer(confirm: true);
        // The second message must be there as soon as the first is confirmed, as nothing waits in
        // between.
        Assert.StartsWith("旧钱庄的伙计", game.Question);
        game.Answer(confirm: true);
        game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        Assert.Equal("guide", events[^1]);

        // The panel was never closed, so this shows that it moved on to floor 4 by itself.
        game.Tap(panel.m_BattleDetailWidget.m_StartBattleButton);
        Assert.Equal("4", order.BattleKey);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void A_lost_floor_stays_where_it_is()
    {
        var panel = game.Open<InfiniteTowerPanel>();
        game.Tap(panel.m_BattleDetailWidget.m_StartBattleButton);
        End(isWin: false);
        Assert.Equal("挑战失败", game.Question);
        Assert.Equal("lost 1", events[^1]);
        // The first floor is still the current one for a new player who lost.
        Assert.Equal(1, player.InfiniteFloorIndex);
    }

    /// <summary>
    /// Needs an order, so the start button must have been tapped before. The callback is posted to
    /// the main thread of the world, and the wait gives it and the windows it opens time to run.
    /// </summary>
    private void End(bool isWin)
    {
        game.World.MainThread.Post(() => order!.FinishCallback!(isWin, new()));
        game.Wait(0.3f);
    }

    private void Started(string id) => events.Add($"start {id}");

    private void Ordered(BattleWarp battle)
    {
        events.Add("order");
        order = battle;
    }

    private void Finished(string id, bool isWin, ClientTeamInfo team, List<BonusDTO> rewards) => events.Add($"{(isWin ? "won" : "lost")} {id}");

    private void Guide() => events.Add("guide");
}
