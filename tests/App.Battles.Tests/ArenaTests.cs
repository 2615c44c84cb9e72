/*
 * Plays the arena and the ranking windows through the real panels of a shared WholeGame, with a
 * new player for each test. Starting a fight sends events that the test's listeners catch: Ordered
 * keeps the battle, Started keeps the rival and the kind. Except where a test enters the battle
 * itself, no battle is played; End calls the battle's callback with the wanted result, and the
 * game then asks its questions and updates the list. Open and Rows give the tests a filled panel
 * and its rows.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using Engine;
using K7.BattleGUI;
using K7.ServerAPI;
using K7Engine.Runtime.Event;
using RV58.Server.Shared;
using Scripts.GUI.Logic;

namespace App.Battles.Tests;

/// <summary>The arena and the lists of ranked matches. Battles are only ordered here, and end as the test says.</summary>
[Collection(WholeGame.Tests)]
public sealed class ArenaTests : IDisposable
{
    private readonly WholeGame game;
    private readonly GameData player;
    /// <summary>
    /// The battle ordered last, or null as long as none was; End needs it.
    /// </summary>
    private BattleWarp? order;
    /// <summary>
    /// Rival and kind of the last fight, parted by a space. The rival's number is read back from
    /// it, and a kind of 1 marks practice.
    /// </summary>
    private string? started;

    public ArenaTests(WholeGame game)
    {
        this.game = game;
        player = game.NewPlayer();
        GameEventManager.Instance.AddEventListener<BattleWarp>(ClientEventID.BattleStart, Ordered);
        GameEventManager.Instance.AddEventListener<string, int>(ClientEventID.OnStartLeitaiBattle, Started);
    }

    private static GameHostApi Api => GameHostApiCtrl.Current!;

    /// <summary>
    /// The event manager outlives the test, so listeners left behind would keep this object and
    /// answer the battles of later tests.
    /// </summary>
    public void Dispose()
    {
        GameEventManager.Instance.RemoveEventListener<BattleWarp>(ClientEventID.BattleStart, Ordered);
        GameEventManager.Instance.RemoveEventListener<string, int>(ClientEventID.OnStartLeitaiBattle, Started);
    }

    [Fact]
    public void A_won_fight_takes_a_ticket_and_the_rivals_place()
    {
        // Taken before the fight, since the player object changes with it.
        var (tickets, money, keys) = (player.LeitaiTicket, player.Money, player.KeyPiece);
        var panel = Open();
        var rows = Rows(panel);
        var own = rows.Single(row => row.Own.Active);
        game.Tap(own.m_Button);
        // Nobody can fight himself, so the own row offers no button.
        Assert.False(panel.m_FightButton.IsActive);
        // The player's own row is the last one, so the one before it is the nearest rival. Name
        // and place are kept because the list is rebuilt after the victory.
        var (rival, place) = (rows[^2].m_NameText.Text, rows[^2].m_RankText.Text);
        game.Tap(rows[^2].m_Button);
        Assert.All(panel.m_RoleCardList, card => Assert.False(card.m_Empty.Active));

        game.Tap(panel.m_FightButton);
        // Both sides are played by the computer in a ranked fight, unlike in practice.
        Assert.Equal((BattleWarp.Type.Leitai, 4, 4, true, true), (order!.BattleType, order.Enemy!.Roles.Count, order.Enemy.Cards.Count, order.Enemy.IsAI, order.Player!.IsAI));
        End(isWin: true);
        Assert.Equal("是否要消耗擂台券×1更新排名，获取金钱×200，钥匙碎片×1？", game.Question);
        game.Answer(confirm: true);
        // The list may be empty while it is rebuilt, and the pattern then simply doesn't match.
        // Done means that the player stands last in the list, at the rival's former place.
        game.Until(() => Rows(panel) is [.., var last] && last.m_NameText.Text != rival && last.Own.Active && last.m_RankText.Text == place);
        Assert.Equal($"擂台券：{tickets - 1}", panel.m_TicketCountTxt.Text);
        Assert.Equal((money + 200, keys + 1), (player.Money, player.KeyPiece));
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(true, false, "战斗失败，请重新尝试。")]
    [InlineData(true, true, "放弃用券机会。")]
    [InlineData(false, true, "战斗胜利，但是擂台券不足，无法更新排名并获取奖励。")]
    public void Other_ends_of_a_fight_cost_nothing(bool hasTickets, bool isWin, string told)
    {
        if (!hasTickets)
            SpendTickets();
        var tickets = player.LeitaiTicket;
        var panel = Open();
        game.Tap(Rows(panel)[^2].m_Button);
        game.Tap(panel.m_FightButton);
        // Without tickets the game asks before the fight begins, and the fight has to be
        // confirmed.
        if (!hasTickets)
            game.Answer(confirm: true);
        End(isWin);
        // Only a victory with a ticket at hand leads to the question whether to use it.
        if (isWin && hasTickets)
            game.Answer(confirm: false);
        game.Until(() => game.LastToast == told);
        Assert.Equal(tickets, player.LeitaiTicket);
    }

    [Fact]
    public void Who_beats_a_rival_that_has_lost_his_place_meanwhile_hears_of_it_and_keeps_his_ticket()
    {
        var panel = Open();
        game.Tap(Rows(panel)[^2].m_Button);
        game.Tap(panel.m_FightButton);
        // Takes the rival's place behind the panel's back while the fight is still on. This costs
        // a ticket itself, so the count to compare with is read afterwards.
        game.World.Complete(Api.UseLeitaiTicket(int.Parse(started!.Split(' ')[0], CultureInfo.InvariantCulture)));
        var tickets = player.LeitaiTicket;
        End(isWin: true);
        game.Answer(confirm: true);
        game.Until(() => game.LastToast == "对手的名次已经变动，擂台券没有消耗。");
        Assert.Equal(tickets, player.LeitaiTicket);
    }

    [Fact]
    public void A_victory_outlives_the_game_until_the_player_has_said_what_it_is_worth()
    {
        var panel = Open();
        game.Tap(Rows(panel)[^2].m_Button);
        var place = Rows(panel)[^2].m_RankText.Text;
        game.Tap(panel.m_FightButton);
        // Decided is called without FinishCallback: the result is known, but the player hasn't
        // been asked yet. Waiting for the stored key makes sure that the victory is saved before
        // the game is killed.
        order!.Decided!(true, null!);
        game.Until(() => player.HasKeyValues("arena_beaten"));
        var back = game.KillAndReturn();
        // From here on the returned player counts, as the old object belongs to the game that was
        // killed.
        var tickets = back.LeitaiTicket;
        panel = Open();
        // The question comes with the opening of the panel, with some words in front of it, hence
        // EndsWith.
        Assert.EndsWith("是否要消耗擂台券×1更新排名，获取金钱×200，钥匙碎片×1？", game.Question);
        game.Answer(confirm: true);
        game.Until(() => Rows(panel) is [.., var last] && last.Own.Active && last.m_RankText.Text == place);
        Assert.Equal(tickets - 1, back.LeitaiTicket);
        panel.Close();
        Open();
        // Once answered, the victory is settled and opening the panel again must not ask a second
        // time.
        Assert.Null(game.Question);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Practice_needs_no_rival_and_is_commanded_by_the_player()
    {
        SpendTickets();
        var panel = Open();
        game.Tap(panel.m_PractiseButton);
        game.Answer(confirm: false);
        Assert.Equal("放弃挑战。", game.LastToast);
        // A declined challenge must not have ordered a battle.
        Assert.Null(order);

        game.World.Complete(Api.AddLeitaiTicket(1));
        game.Tap(panel.m_PractiseButton);
        Assert.EndsWith(" 1", started);
        Assert.Equal((BattleWarp.Type.LeitaiPractice, false), (order!.BattleType, order.Player!.IsAI));
        // The panel is closed before the fight ends, so question and ticket have to work without
        // it.
        panel.Close();
        End(isWin: true);
        game.Answer(confirm: true);
        game.Until(() => player.LeitaiTicket == 0);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_fight_that_is_over_keeps_no_window_in_memory()
    {
        game.Begin();
        game.NewPlayer();
        game.World.Complete(Api.SetKeyValues("hint_lobby", "1"));
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        game.Wait(1);
        var arena = Fight();
        // The test's own reference to the battle has to go first, or it could keep the window
        // alive by itself.
        order = null;
        game.Wait(1);
        game.World.Assets.Release(recent: true);
        Assert.False(arena.IsAlive);
        GameEventManager.Instance.Send(ClientEventID.Logout);
        // Nothing is on its way any more when the next test begins.
        game.Until(() => UIManager.Instance.GetWindow<LoginPanel>()?.m_ServerButton.Label!.Text.Length > 0);

        // What a method has touched may count as used until it ends.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Fight()
        {
            var panel = Open();
            game.Tap(panel.m_PractiseButton);
            Assert.True(game.Within(30, static () => BattleView.I?.IsBattling() == true && UIManager.Instance.GetWindow<LoadingPanelUI>() is null && UIManager.Instance.GetWindow<ConnectingPanel>() is null), "The battle didn't begin");
            game.Tap(BattleController.I!.m_GiveUpButton);
            game.Answer(confirm: true);
            game.LeaveBattle();
            game.Until(() => panel.IsActive);
            panel.Close();
            return new(panel);
        }
    }

    [Fact]
    public void The_best_stand_on_pages_of_ten()
    {
        var count = game.World.Complete(Api.GetTopRankUsers()).Count;
        var panel = game.Open<RankRankingPanel>();
        game.Until(() => panel.m_RoleList[0].IsActive);
        Assert.False(panel.m_LastButton.IsActive);
        // With 23 users, (23 - 1) / 10 gives 2 taps and (23 - 1) % 10 + 1 gives 3 rows on the last
        // page. The - 1 matters for full pages: 20 users need 1 tap and show 10 rows.
        for (var page = 1; page <= (count - 1) / 10; page++)
            game.Tap(panel.m_NextButton);
        Assert.False(panel.m_NextButton.IsActive);
        Assert.Equal((count - 1) % 10 + 1, panel.m_RoleList.Count(row => row.IsActive));
        // The last row carries the number of all users, so the numbering runs on across the pages.
        Assert.Equal($"排名:{count}", panel.m_RoleList.Last(row => row.IsActive).m_RankingText.Text);
    }

    /// <summary>
    /// The window is looked at right after it is shown, without any waiting, so the answer can't
    /// have been handled yet.
    /// </summary>
    [Fact]
    public void A_list_that_is_still_asked_for_isnt_called_empty() =>
        Assert.False(UIManager.Instance.ShowWindow<RankRecordPanel>()!.Get<EmptyNote>()!.m_Note.Enabled);

    [Fact]
    public void Matches_are_told_with_both_sides()
    {
        var panel = game.Open<RankRecordPanel>();
        panel.Show(RankRecordType.MyRecord);
        game.Wait(0.5f);
        // A new player has no matches, so all rows stay hidden, and that is no error.
        Assert.DoesNotContain(panel.m_RankItemList, row => row.IsActive);
        Assert.Empty(game.Errors);

        var row = panel.m_RankItemList[0];
        // Only user 2 is in the dictionary; user 1 is unknown there and appears as a sparring
        // partner. The mark of the winner goes to side B.
        row.Show(new() { UidA = 1, UidB = 2, PreScoreA = 1500, PreScoreB = 1480, WinnerUid = 2 }, new Dictionary<int, RankUser> { [2] = new() { Name = "梨花白" } }, () => { });
        Assert.Equal(("陪练\n1500分", "梨花白\n1480分", false, true, false),
            (row.m_NameText.Text, row.m_NameText2.Text, row.m_WinAText.Active, row.m_WinBText.Active, row.m_Play.Owner.Active));
    }

    /// <summary>
    /// The rows come some time after the window, so this waits for them and a little longer for
    /// their layout. Then it scrolls to position 0, for the taps on the rows at the end of the
    /// list.
    /// </summary>
    private LeitaiPanel Open()
    {
        var panel = game.Open<LeitaiPanel>();
        game.Until(() => panel.m_RivalListRoot.Children.Count > 0);
        game.Wait(0.2f);
        panel.m_RivalListRoot.Parent!.Parent!.Owner.Get<ScrollView>()!.VerticalPosition = 0;
        return panel;
    }

    private static LeitaiItemUI[] Rows(LeitaiPanel panel) => [.. panel.m_RivalListRoot.Children.Select(row => row.Owner.Get<LeitaiItemUI>()!)];

    /// <summary>
    /// The arena record is asked for first, so that it exists and the ticket count is known. -1
    /// stands in the place of a rival, so tickets go without a change of rank.
    /// </summary>
    private void SpendTickets()
    {
        game.World.Complete(Api.GetOrCreateLeitaiInfo());
        while (player.LeitaiTicket > 0)
            game.World.Complete(Api.UseLeitaiTicket(-1));
    }

    /// <summary>
    /// Needs a battle that was ordered before. The short wait gives the game time to bring up its
    /// question or its message.
    /// </summary>
    private void End(bool isWin)
    {
        order!.FinishCallback!(isWin, null!);
        game.Wait(0.3f);
    }

    private void Ordered(BattleWarp battle) => order = battle;

    private void Started(string rival, int kind) => started = $"{rival} {kind}";
}
