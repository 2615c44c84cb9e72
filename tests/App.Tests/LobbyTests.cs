using Engine;
using K7.GameMap;
using K7.ServerAPI;
using K7.Shared;
using K7Engine.Runtime.Event;
using RV58.Server.Shared;

namespace App.Tests;

[Collection(WholeGame.Tests)]
public sealed class MainPanelTests(WholeGame game)
{
    [Fact]
    public void A_new_player_sees_what_is_new_says_hello_and_takes_his_first_task()
    {
        var player = game.NewPlayer();
        // He has heard the story.
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_lobby", "1"));
        var lobby = game.Open<MainPanel>();
        game.Until(() => lobby.m_PvpText.Text.Length > 0);
        game.Wait(1);
        Assert.True(IsMarked(lobby.m_MailButton) && IsMarked(lobby.m_CheckInButton));
        Assert.False(IsMarked(lobby.m_EquipButton) || IsMarked(lobby.m_DailyTaskButton));

        game.Type(lobby.m_InputField, "有人吗");
        game.Tap(lobby.m_SendButton);
        game.Until(() => lobby.m_ChatText.Text.EndsWith($"\n{player.Name}:有人吗", StringComparison.Ordinal));

        game.Tap(lobby.m_GuideButton);
        game.Until(() =>
        {
            if (game.Question is not null)
                game.Answer(confirm: true);
            return player.GuideStatus > 0 && game.Question is null;
        });
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    private static bool IsMarked(Button button) => button.GetBelow<DotBinder>(includeInactive: true)!.m_DotImage.IsActive;
}

[Collection(WholeGame.Tests)]
public sealed class StatusBarTests(WholeGame game)
{
    [Fact]
    public void Money_is_bought_with_gold_and_the_bar_follows()
    {
        var player = game.NewPlayer();
        var bar = Lobby().m_StatusBarWidget;
        var (gold, money) = (player.Gold, player.Money);
        Assert.Equal($"- {gold} {money}", Texts(bar));

        game.Tap(bar.m_StatusBarItems[2].m_Button);
        game.Answer(confirm: false);
        Assert.Equal(gold, player.Gold);

        game.Tap(bar.m_StatusBarItems[2].m_Button);
        game.Answer(confirm: true);
        game.Until(() => game.LastToast == "获得1000金钱！");
        Assert.Equal($"- {gold - 100} {money + 1000}", Texts(bar));

        while (player.Gold >= 100)
            Buy();
        Buy();
        Assert.Equal("元宝不足", game.LastToast);
        Assert.Empty(game.Errors);

        void Buy()
        {
            game.Tap(bar.m_StatusBarItems[2].m_Button);
            game.Answer(confirm: true);
            game.Wait(0.5f);
        }
    }

    [Fact]
    public void The_price_is_the_one_of_the_tables()
    {
        game.NewPlayer();
        var bar = Lobby().m_StatusBarWidget;
        var row = KeyValuesBean.Get("buy_money_gold")!;
        var before = row.value;
        row.value = "50";
        try
        {
            game.Tap(bar.m_StatusBarItems[2].m_Button);
            Assert.Equal("确定要用50元宝购买1000金钱吗？", game.Question);
            game.Answer(confirm: false);
        }
        finally
        {
            row.value = before;
        }
    }

    [Fact]
    public void Each_bar_shows_its_own_things_and_forgets_those_before()
    {
        var player = game.NewPlayer();
        var bar = Lobby().m_StatusBarWidget;
        var api = GameHostApiCtrl.Current!;
        game.World.Complete(api.AddItemForTest("RogueLike货币", 460));

        bar.BindChallengeTicketBar(api);
        Assert.Equal($"{player.ChallengeTicket}/10 {player.KeyPiece} {player.Money}", Texts(bar));
        bar.BindZhuziBar(api);
        Assert.Equal($"{player.GetItemCount("祈福灵珠")} {player.Gold} {player.Money}", Texts(bar));
        bar.BindBar(api, ["钥匙碎片", "RogueLike货币"]);
        Assert.Equal($"{player.KeyPiece} 460 -", Texts(bar));

        game.World.Complete(api.AddItemForTest("RogueLike货币", 5));
        Assert.Equal($"{player.KeyPiece} 465 -", Texts(bar));
        Assert.Throws<ArgumentException>(() => bar.BindBar(api, ["没有的东西"]));

        UIManager.Instance.CloseAllWindows();
        Assert.False(player.AnyPropChangedReceiver);
        Assert.False(player.GetItemByKey("RogueLike货币")!.AnyPropChangedReceiver);
        Assert.Empty(game.Errors);
    }

    private static string Texts(StatusBarWidget bar) => string.Join(' ', bar.m_StatusBarItems.Select(item => item.IsActive ? item.m_Text.Text : "-"));

    private MainPanel Lobby()
    {
        // The story of the first visit isn't told again.
        game.World.Complete(K7.ServerAPI.GameHostApiCtrl.Current!.SetKeyValues("hint_lobby", "1"));
        return game.Open<MainPanel>();
    }
}

/// <summary>The small windows of the lobby, with a host that answers.</summary>
[Collection(WholeGame.Tests)]
public sealed class DailyWindowTests(WholeGame game)
{
    private static GameHostApi Api => GameHostApiCtrl.Current!;

    [Fact]
    public void Letters_stay_read_and_collected_on_all_pages()
    {
        var player = game.NewPlayer();
        for (var i = 1; i <= 5; i++)
            game.World.Complete(Api.GMSendEmail(new() { Title = $"信{i}", Content = $"内容{i}", Bonus = i == 5 ? "money:100\ngold:7" : "" }, Api.Uid));
        var panel = game.Open<EmailPanel>();
        Assert.True(game.Within(5, () => Shown().Length == 5));
        Assert.Equal(["信5", "信4", "信3", "信2", "信1"], Shown().Select(item => item.m_TitleText.Text));
        var newest = Shown()[0];
        Assert.Equal("金钱x100，元宝x7", newest.m_ItemText.Text);

        var (money, unread) = (player.Money, newest.m_ReadButton.Label!.Color);
        game.Tap(newest.m_ReadButton);
        Assert.True(game.Within(5, () => game.Question == "内容5"));
        game.Answer(confirm: true);
        game.Tap(newest.m_GetButton);
        Assert.True(game.Within(5, game.IsOpen<ShowBonusPanel>));
        Assert.Equal(money + 100, player.Money);
        game.Wait(0.3f);
        game.Tap(game.Window<ShowBonusPanel>().m_BackButton);

        game.Tap(panel.m_NextButton);
        Assert.Equal("谷口来信", Assert.Single(Shown()).m_TitleText.Text);
        Assert.False(panel.m_NextButton.IsActive);
        game.Tap(panel.m_LastButton);
        newest = Shown()[0];
        Assert.False(newest.m_GetButton.IsActive);
        Assert.NotEqual(unread, newest.m_ReadButton.Label!.Color);
        Assert.Empty(game.Errors);

        EmailItemUI[] Shown() => [.. panel.m_EmailItems.Where(item => item.IsActive)];
    }

    [Fact]
    public void What_the_host_does_not_give_can_still_be_fetched()
    {
        game.NewPlayer();
        var panel = game.Open<EmailPanel>();
        var item = panel.m_EmailItems[0];
        Assert.True(game.Within(5, () => item.IsActive));
        game.World.Complete(Api.DeliverMail(item.m_Email!.Id));
        game.Tap(item.m_GetButton);
        Assert.True(game.Within(5, () => game.LastToast == "邮件领取异常"));
        Assert.True(item.m_GetButton.IsActive);
        Assert.False(game.IsOpen<ShowBonusPanel>());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_task_pays_once_it_is_done()
    {
        var player = game.NewPlayer();
        game.World.Complete(Api.AddDailyTaskProgress("2", 3));
        var panel = game.Open<DailyTaskPanel>();
        Assert.True(game.Within(5, () => Row("副本得胜两次") is not null));
        Assert.Equal(("3/2", true), (Row("副本得胜两次")!.ProgressText.Text, Row("副本得胜两次")!.CollectButton.Interactable));
        Assert.False(Row("副本得胜五次")!.CollectButton.Interactable);

        var gold = player.Gold;
        game.Tap(Row("副本得胜两次")!.CollectButton);
        Assert.True(game.Within(5, () => game.LastToast == "领取成功！"));
        Assert.Equal(gold + 30, player.Gold);
        Assert.Equal("<color=yellow>已领取</color>", Row("副本得胜两次")!.CollectButton.Label!.Text);

        // Somebody collected it meanwhile: that is no success.
        panel.OnCollectClick("2");
        Assert.True(game.Within(5, () => game.LastToast == "还没有完成"));
        Assert.Empty(game.Errors);

        DailyTaskItem? Row(string text) => panel.Owner.AllBelow<DailyTaskItem>().FirstOrDefault(row => row.DescText.Text == text);
    }

    [Fact]
    public void A_day_is_claimed_once()
    {
        var player = game.NewPlayer();
        var panel = game.Open<SevenDayCheckInPanel>();
        Assert.True(game.Within(5, () => panel.m_DayButtons[6].IsActive));
        game.Wait(0.3f);
        panel.m_DayButtons[1].Click();
        game.Wait(0.1f);
        Assert.Equal("还不能领取该奖励！", game.LastToast);

        var money = player.Money;
        panel.m_DayButtons[0].Click();
        Assert.True(game.Within(5, () => game.IsOpen<ShowBonusPanel>() && Day(0).Already.Active));
        Assert.Equal(money + 1000, player.Money);
        Assert.NotEqual("签到成功！", game.LastToast);
        game.Wait(0.3f);
        game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        Assert.Equal("签到成功！", game.LastToast);
        Assert.True(Day(1).Lock.Active && Day(1).Mask.Enabled);
        panel.m_DayButtons[0].Click();
        game.Wait(0.1f);
        Assert.Equal("该日奖励已经领取过了！", game.LastToast);
        Assert.Empty(game.Errors);

        CheckInDay Day(int i) => panel.m_DayButtons[i].Get<CheckInDay>()!;
    }

    [Fact]
    public void Settings_hold_and_take_effect_at_once()
    {
        var player = game.NewPlayer();
        var panel = game.Open<UserInfoPanel>();
        Assert.Equal($"{player.Name}  ID:{Api.Uid}  服务器:未知", panel.m_Text.Text);
        Assert.Equal($"卡牌收集度：{player.CollectedCards}/{RV58.Bean.PrayBean.GetAllBeans().Count}", panel.m_CollectText.Text);
        Assert.True(panel.m_FXAAAntiAliasingToggleMiddle.IsOn);

        panel.m_TotalVolumeSlider.Value = 80;
        panel.m_MusicVolumeSlider.Value = 30;
        Assert.Equal((80, 80, 30), (Stored("TotalVolume"), Stored("VoiceVolume"), Stored("MusicVolume")));
        game.Tap(panel.m_AntiAliasingToggleHigh);
        Assert.Equal((4, 4), (Stored("AntiAliasing"), game.World.Screen.Samples));
        game.Tap(panel.m_CancelButton);
        panel = game.Open<UserInfoPanel>();
        Assert.Equal((80, true), (panel.m_TotalVolumeSlider.Value, panel.m_AntiAliasingToggleHigh.IsOn));

        var isClosed = false;
        Action listen = () => isClosed = !game.IsOpen<UserInfoPanel>();
        GameEventManager.Instance.AddEventListener(ClientEventID.Logout, listen);
        game.Tap(panel.m_LogoutButton);
        GameEventManager.Instance.RemoveEventListener(ClientEventID.Logout, listen);
        Assert.True(isClosed);
        Assert.Empty(game.Errors);

        int Stored(string key) => game.World.Preferences.GetInt(key, -1);
    }

    [Fact]
    public void News_come_from_the_host()
    {
        game.NewPlayer();
        var panel = game.Open<AnnouncementPanel>();
        Assert.True(game.Within(5, () => panel.m_Content.Text.Contains("青岚谷开山门了", StringComparison.Ordinal)));
        game.Tap(panel.m_ConfirmButton);
        Assert.False(game.IsOpen<AnnouncementPanel>());
        Assert.Empty(game.Errors);
    }
}

/// <summary>Those who stand in the lobby.</summary>
[Collection(WholeGame.Tests)]
public sealed class PeopleTests(WholeGame game)
{
    [Fact]
    public void Somebody_says_a_line_now_and_then_and_at_once_when_asked()
    {
        var guide = Enter<GuideGirl>();
        Assert.True(guide.m_ChatBox.Active);
        Assert.NotEqual("", guide.m_ChatContent.Text);
        game.Wait(guide.m_ShowChatDuration);
        Assert.False(guide.m_ChatBox.Active);
        game.Tap(guide.m_Image);
        Assert.True(guide.m_ChatBox.Active);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_hero_of_the_player_talks_and_others_come_afterwards()
    {
        var manager = Enter<ChatHeroManager>();
        var present = game.World.Scenes.All<ChatHero>();
        // A new player hasn't met those who stand at the third place.
        Assert.Equal(2, present.Count);

        game.Tap(present[0]);
        Assert.True(LuaExecutor.IsExecuting);
        manager._chatSettings.Heroes.ForEach(hero => hero.Condition = static () => false);
        try
        {
            game.Until(() =>
            {
                var talk = UIManager.Instance.GetWindow<SimpleDialogUI>();
                var answer = talk?.m_SelectButtons.FirstOrDefault(button => button.IsActive);
                if (talk is not null)
                    game.World.Tap(answer is null ? talk.m_BlackBg : answer);
                return !LuaExecutor.IsExecuting;
            });
            Assert.Empty(game.World.Scenes.All<ChatHero>());
        }
        finally
        {
            manager._chatSettings.Heroes.ForEach(hero => hero.Condition = null);
        }
        Assert.Empty(game.Errors);
    }

    private T Enter<T>() where T : class
    {
        game.NewPlayer();
        _ = game.World.Scenes.Load("Assets/Scenes/ABScenes/MainScene").Result;
        game.Wait(0.5f);
        return game.World.Scenes.First<T>()!;
    }
}

[Collection(WholeGame.Tests)]
public sealed class ChatTests(WholeGame game) : IDisposable
{
    private readonly List<ChatMsgInfo> heard = [];

    private void Hear(object? sender, SMsg_Chat message) => heard.Add(ChatLogic.ToMsg(message.Msg));

    public void Dispose() => GameHostService.OnChatFromServer -= Hear;

    [Fact]
    public void All_hear_what_somebody_says_and_who_it_was()
    {
        var player = game.NewPlayer();
        GameHostService.OnChatFromServer += Hear;
        game.World.Complete(ChatLogic.SendChat(isWorldChat: true, "<size=900>有人吗"));
        Assert.True(game.Within(5, () => heard.Count == 1));
        var api = GameHostApiCtrl.Current!;
        Assert.Equal(new(api.Uid, player.Name, player.Head, "<size=900>有人吗"), heard[0]);

        // A client of somebody who would rather be another.
        game.World.Complete(api.ChatSendWorld("999#系统#系统#送元宝"));
        Assert.True(game.Within(5, () => heard.Count == 2));
        Assert.Equal(new(api.Uid, player.Name, player.Head, "送元宝"), heard[1]);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("", "内容不可为空！")]
    [InlineData("一#二", "内容存在特殊符号！")]
    [InlineData("找我代 练！", "您的信息中包含有敏感词代练！")]
    public void What_cant_be_sent_is_told(string text, string reason)
    {
        game.NewPlayer();
        game.World.Complete(ChatLogic.SendChat(isWorldChat: true, text));
        Assert.Equal(reason, game.Question);
    }
}
