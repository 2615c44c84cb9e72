/*
 * Plays ranked matches through the game's windows against a host, and checks score, messages and
 * replays afterwards. Enter prepares a new player and opens the main panel, Choose finds the way
 * through the dialogs, Fight sees a battle to its end, and ReadResult and WatchAgain cover what
 * follows. Between these steps the tests disturb the host or the connection to see how the game
 * recovers. One test skips the lobby and drives a bare link by hand, and a small class at the end
 * looks at the waiting panel alone.
 */
using System.Net;
using System.Net.Sockets;
using Engine;
using K7;
using K7.Battle;
using K7.BattleGUI;
using K7.GameMap;
using K7.ServerAPI;
using K7Engine.Runtime;
using K7Engine.Runtime.Event;
using KXFrameWork.Net;
using KXFrameWork.Rpc;
using RV58;
using RV58.Server.Shared;

namespace App.Battles.Tests;

/// <summary>Ranked matches as a player has them: from the lobby to the room, into the battle, and back.</summary>
[Collection(WholeGame.Tests)]
public sealed class RankedMatchTests(WholeGame game)
{
    /// <summary>
    /// Handed to the host by Enter, before any match is sought.
    /// </summary>
    private const int Speed = 8;

    /// <summary>
    /// Looked up at each use and not kept, so the helpers follow whichever connection is current.
    /// </summary>
    private static GameHostApi Host => GameHostApiCtrl.Current!;

    [Fact]
    public void Both_choose_their_cards_and_fight_with_them()
    {
        var player = Enter();
        foreach (var key in (string[])["mo_zhezhi", "qi_ye", "huxin", "jifeng"])
            game.World.Complete(Host.AddCardForTest(key, 1, 0));
        game.Tap(game.Window<MainPanel>().m_LeitaiButton);
        Choose("论剑，寻个对手");
        Choose("当场轮流点将，人人十一级");

        game.Until(() => game.IsOpen<RankPickPanel>() && game.Window<RankPickPanel>().m_TipText.Text == "请你禁用卡牌！");
        var room = game.Window<RankPickPanel>();
        // The picture is kept because it is how the banned card is recognized in the list that is
        // shown for choosing.
        var banned = Take(room.m_HeroList, 0);
        game.Until(() => room.m_TipText.Text == "请你选择卡牌！");
        Assert.DoesNotContain(room.m_HeroList.Children, card => card.Owner.Get<CardItemUINew>()!.m_Image.Sprite == banned);
        // Eight turns, four heroes and then four skills. The index starts again with the skills:
        // turn 5 takes the skill at index 1.
        for (var i = 0; i < 8; i++)
        {
            game.Until(() => room.m_TipText.Text == "请你选择卡牌！" && (room.m_HeroList.Children.Count > 0 || room.m_SkillList.Children.Count > 0));
            var count = Picked();
            Take(i < 4 ? room.m_HeroList : room.m_SkillList, i % 4);
            // Waits until the choice has arrived on the left side. Without this the next turn
            // could start on a list that still shows the old state.
            game.Until(() => Picked() == count + 1);
        }

        var score = Fight();
        ReadResult();
        // The angle brackets are the ends of the markup around the number, so the score must stand
        // there whole and not as part of a longer one.
        Assert.Contains($">{score}<", game.Question, StringComparison.Ordinal);
        // The window and the host must agree on the new score.
        Assert.Equal(score, game.World.Complete(Host.GetOrCreateRankUser()).Score);
        game.Answer(confirm: true);
        Assert.True(game.IsOpen<MainPanel>());

        WatchAgain();
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));

        // Slots not yet filled are children of these lists too, so only active ones count.
        int Picked() => room.m_LeftHeroList.Children.Concat(room.m_LeftSkillList.Children).Count(card => card.Owner.Active);
    }

    [Fact]
    public void Who_loses_the_room_is_told_and_comes_back_to_the_lobby()
    {
        Enter();
        game.Tap(game.Window<MainPanel>().m_LeitaiButton);
        Choose("论剑，寻个对手");
        Choose("带上我的阵容");
        Assert.True(game.WithinReal(60, () => BattleView.I?.IsBattling() == true), $"No battle began: {string.Join("\n", game.Errors)}");

        // New links are less patient.
        KCPGlobalOptions.MaxlazyIntervalSeconds = KCPGlobalOptions.MinlazyIntervalSeconds;
        // The host drops its rooms while the battle is running; the client isn't told and has to
        // notice the silence.
        game.World.Complete(Host.RpcClient!.CallAsync0("LoseRooms"));
        Assert.True(game.WithinReal(60, () => ProcedureComponent.Instance.CurrentProcedure is MainGameProcedure), "The player was left alone");
        game.Until(game.IsOpen<MainPanel>);
        Assert.Equal("与房间断开了连接，你的队伍会自己打完这一局", game.LastToast);
        // The score is still that of the start, since the lost connection by itself counts as
        // neither victory nor defeat.
        Assert.Equal(1500, game.World.Complete(Host.GetOrCreateRankUser()).Score);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void A_link_that_breaks_is_mended_and_the_battle_goes_on()
    {
        Enter();
        game.Tap(game.Window<MainPanel>().m_LeitaiButton);
        Choose("论剑，寻个对手");
        Choose("带上我的阵容");
        // Without a view or field data the comparison with null is false, so this also waits for
        // both to exist.
        Assert.True(game.WithinReal(60, () => BattleView.I?.FieldInfo?.Time > 3), $"No battle began: {string.Join("\n", game.Errors)}");
        var screen = BattleView.I!;
        // Summoned figures come and go during a fight, so they are left out here and in the
        // comparison after the break.
        var heroes = screen.RoleInfoDic.Values.Count(role => !role.IsSummon);

        // What a card does is reckoned with what equipment has made of its hero, though he fights in the room.
        var stats = screen.leftTeamInfo!.Roles.Find(hero => hero.RoleKey == "shi_pan")!.ValueDict;
        Assert.NotEmpty(stats);
        // A value that can be traced: the tip for this hero's card must then speak of 6000, one
        // and a half times 4000.
        stats["dps"] = 4000;
        game.World.Scenes.All<CardItem>().First(card => card.CardInfo is { Tid: 0, Type: BattleCardType.RoleSubCard, Key: "shi_pan" }).SelectCard(default!);
        Assert.True(game.WithinReal(10, () => BattleController.I!.m_TipsText.Text.Contains("6000", StringComparison.Ordinal)), BattleController.I!.m_TipsText.Text);

        KCPGlobalOptions.SimuUdpReceiveExceptionClient = true;
        // The flag falls back once the client has met the simulated failure, so the time below is
        // read after the break.
        game.Until(() => !KCPGlobalOptions.SimuUdpReceiveExceptionClient);
        var time = screen.FieldInfo!.Time;
        Assert.True(game.WithinReal(30, () => screen.FieldInfo!.Time > time + 5), "The battle stood still");
        // Taking up the battle again must neither lose heroes nor add them a second time.
        Assert.Equal(heroes, screen.RoleInfoDic.Values.Count(role => !role.IsSummon));
        game.Tap(BattleController.I!.m_AutoBattleToggle);
        Assert.True(game.WithinReal(90, () => screen.WinTeamId >= 0), "Nobody won");
        // Either side may win, so the test asks only that the score has moved from 1500.
        Assert.NotEqual(1500, game.World.Complete(Host.GetOrCreateRankUser()).Score);
        game.LeaveBattle();
        ReadResult();
        game.Answer(confirm: true);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void A_room_that_cannot_be_reached_is_called_three_times_more()
    {
        // Port 0 lets the system pick a free one. The socket takes what is sent to it but never
        // answers.
        using var deaf = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        // Each new attempt comes from another local port, so the number of different senders is
        // the number of calls.
        var callers = new HashSet<IPEndPoint>();
        var (usual, isLost) = (KCPGlobalOptions.MinlazyIntervalSeconds, false);
        var link = new SPvpBRClientV2();
        link.Lost += () => isLost = true;
        link.InitRoom(new() { EndPoint = new() { IP_Port_Key = $"127.0.0.1:{((IPEndPoint)deaf.Client.LocalEndPoint!).Port}:1" } }, new() { Uid = 7 });
        // A silent link is given up after a short while instead of the usual one, so all the
        // attempts fit into the 30 seconds.
        KCPGlobalOptions.MaxlazyIntervalSeconds = KCPGlobalOptions.MinlazyIntervalSeconds = 1;
        try
        {
            game.World.Complete(link.StartBattle("", 0, null, null, null));
            Assert.True(game.WithinReal(30, () =>
            {
                // There is no battle screen here to drive the link, so it is updated by hand at
                // each check.
                link.Update();
                // Empties the socket. The sender is added after each Receive, and the set drops
                // repeats, so several packets of one attempt count once.
                for (IPEndPoint? from = null; deaf.Available > 0; callers.Add(from!))
                    deaf.Receive(ref from);
                return isLost;
            }), "It is called for ever");
        }
        finally
        {
            KCPGlobalOptions.MinlazyIntervalSeconds = usual;
        }
        // The first call and three more.
        Assert.Equal(4, callers.Count);
    }

    /// <summary>
    /// Brings a new player to the main panel. The hints are marked as seen and the matches hurried
    /// before the login is announced, because the announcement is what opens the panel.
    /// </summary>
    private GameData Enter()
    {
        game.Begin();
        var player = game.NewPlayer();
        foreach (var story in (string[])["lobby", "pvp"])
            game.World.Complete(Host.SetKeyValues("hint_" + story, "1"));
        game.World.Complete(Host.RpcClient!.CallAsync1("HurryMatches", Speed));
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        game.Wait(1);
        return player;
    }

    /// <returns>The player's new score.</returns>
    private int Fight()
    {
        // Finding a rival and a room goes over the network, hence the wait in real time.
        Assert.True(game.WithinReal(60, () => BattleView.I?.IsBattling() == true), $"No battle began: {string.Join("\n", game.Errors)}");
        var screen = BattleView.I!;
        Assert.False(screen.IsFakeServer);
        // The rival's portrait arrives later than the battle itself; until then there may be no
        // sprite.
        game.Until(() => BattleController.I!.m_RightHead.Sprite?.Key.EndsWith("_头像.png", StringComparison.Ordinal) == true);
        Assert.Equal((4, 4), (screen.leftTeamInfo!.Roles.Count, screen.rightTeamInfo!.Cards.Count));
        game.Until(() => !game.IsOpen<LoadingPanelUI>() && !game.IsOpen<ConnectingPanel>());
        BattleController.I!.m_AutoBattleToggle.IsOn = true;
        Assert.True(game.WithinReal(90, () => screen.WinTeamId >= 0), "Nobody won");
        // Read before leaving, since the screen goes away with the battle.
        var won = screen.WinTeamId == 0;
        game.LeaveBattle();
        // From 1500 a victory brings 20 and a defeat costs 20.
        return won ? 1520 : 1480;
    }

    /// <summary>What a victory brings comes first.</summary>
    private void ReadResult()
    {
        // The bonus appears only after a victory, so either window may come first. Waiting for the
        // bonus alone would hang after a defeat.
        game.Until(() => game.IsOpen<ShowBonusPanel>() || game.Question is not null);
        if (game.IsOpen<ShowBonusPanel>())
        {
            game.Wait(0.3f);
            game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        }
        game.Until(() => game.Question?.Contains("论剑", StringComparison.Ordinal) == true);
    }

    private void WatchAgain()
    {
        game.Tap(game.Window<MainPanel>().m_LeitaiButton);
        Choose("我的旧局");
        game.Until(() => game.IsOpen<RankRecordPanel>() && game.Window<RankRecordPanel>().m_RankItemList[0].IsActive);
        game.Tap(game.Window<RankRecordPanel>().m_RankItemList[0].m_Play);
        // More than two fighters on the field show that the replay is really running and not just
        // loaded.
        Assert.True(game.WithinReal(60, () => BattleView.I?.RoleInfoDic.Values.Count(role => role.State == BattleRoleState.IsFighting) > 2), "Nobody fought again");
        game.Until(() => !game.IsOpen<LoadingPanelUI>() && !game.IsOpen<ConnectingPanel>());
        // The player's own name is known, but the rival may be anyone, so his only has to be
        // there.
        Assert.Equal((Host.Root!.Name, true), (BattleController.I!.m_LeftNameText.Text, BattleController.I.m_RightNameText.Text.Length > 0));
        // Nothing is lost by leaving, and there is nobody to command.
        Assert.False(BattleController.I.m_AutoBattleToggle.IsActive);
        game.Tap(BattleController.I.m_GiveUpButton);
        game.Until(game.IsOpen<MainPanel>);
    }

    /// <summary>
    /// Taps the dialog on until a visible button bears exactly this text, then presses it. While no
    /// dialog is open it just waits, so calls can follow each other directly.
    /// </summary>
    private void Choose(string answer)
    {
        Button? button = null;
        game.Until(() =>
        {
            if (UIManager.Instance.GetWindow<SimpleDialogUI>() is not { } dialog)
                return false;
            button = dialog.m_SelectButtons.FirstOrDefault(button => button.Owner.Active && button.Label!.Text == answer);
            if (button is null)
                game.World.Tap(dialog.m_BlackBg);
            return button is not null;
        });
        game.Tap(button!);
    }

    /// <summary>The first tap marks the card, the second takes it.</summary>
    private Sprite? Take(RectTransform list, int index)
    {
        var card = list.Children[index].Owner.Get<CardItemUINew>()!;
        // Read before the taps, as the card may no longer be in the list once it is taken.
        var cover = card.m_Image.Sprite;
        game.World.Tap(card);
        Assert.True(card.m_HighLight.IsActive);
        game.World.Tap(card);
        return cover;
    }
}

/// <summary>
/// Looks at the waiting panel by itself, opened directly and without a match.
/// </summary>
[Collection(WholeGame.Tests)]
public sealed class MatchingPanelTests(WholeGame game)
{
    [Fact]
    public void Who_waits_sees_his_formation_and_may_change_it()
    {
        var player = game.NewPlayer();
        // The third key belongs to no card and the fourth is absent; both slots must show as
        // empty.
        player.SetDeckRoleCards(player.SelectedRankTeamIndex, [.. player.GetDeckRoleCards(0).Take(2), "nobody"]);
        var panel = game.Open<MatchingPanel>();
        Assert.Equal([false, false, true, true], panel.m_RoleCardList.Select(slot => slot.m_Empty.Active));
        // The score comes after the panel has opened, so it is awaited; 1500 is what a new player
        // has.
        game.Until(() => panel.m_RankScore.Text == "当前论剑分\n1500");
        game.Tap(panel.m_BuildButton);
        game.Until(game.IsOpen<DeckPanel>);
        Assert.False(game.IsOpen<MatchingPanel>());
        Assert.Empty(game.Errors);
    }
}
