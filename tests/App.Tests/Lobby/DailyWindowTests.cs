using K7Engine.Runtime.Event;
using K7.ServerAPI;

namespace QinglanValley.Tests;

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
