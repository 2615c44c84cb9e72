/*
 * Plays the game's ready-made windows as a user would: questions, short messages, hints, rewards
 * and full screen panels. Tests open them through UITools or UIManager, let game time pass with
 * Wait, then tap, click or press Escape. Callbacks write into the shared list of answers, which
 * shows which of them ran and in what order.
 */
namespace Client.Tests;

public sealed class WindowTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly List<string> answers = [];

    private World World => game.World;
    /// <summary>
    /// Looks the box up anew at each use, so after a new message it is the new box. It is null once
    /// the box has closed, despite the mark that says otherwise.
    /// </summary>
    private static MessageBox Box => UIManager.Instance.GetWindow<MessageBox>()!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_question_is_answered_by_a_tap_and_closes()
    {
        UITools.ShowMessageBox("开门吗？", () => answers.Add("yes"), () => answers.Add("no"));
        game.Wait(0.3f);
        // Kept in a variable because the manager forgets the box as soon as it is answered, while
        // its object lives on for up to 0.2 seconds more.
        var box = Box;
        Assert.Equal("开门吗？", box.m_Content.Text);
        World.Tap(box.m_CancelButton);

        Assert.Equal(["no"], answers);
        Assert.Null(UIManager.Instance.GetWindow<MessageBox>());
        Assert.False(box.IsGone());
        game.Wait(0.2f);
        Assert.True(box.IsGone());
    }

    /// <summary>
    /// Only the last message can be answered. The callback of the displaced confirm box never runs,
    /// and the question that was awaited comes out as false.
    /// </summary>
    [Fact]
    public void A_new_message_takes_the_place_of_the_old_one()
    {
        var asked = UITools.ShowMessageBoxAsync("买吗？");
        UITools.ShowConfirmBox("一", () => answers.Add("first"));
        UITools.ShowConfirmBox("二", () => answers.Add("second"));
        Assert.False(Box.m_CancelButton.Owner.Active);
        Assert.Equal("二", Box.m_Content.Text);
        Box.m_ConfirmButton.Click();

        Assert.Equal(["second"], answers);
        Assert.False(World.Complete(asked));
    }

    /// <summary>
    /// The callback opens a box of the same class while the first is being answered. Closing the
    /// first must not take the second with it.
    /// </summary>
    [Fact]
    public void An_answer_may_ask_the_next_question()
    {
        UITools.ShowMessageBox("一", () => UITools.ShowConfirmBox("二"), null);
        Box.m_ConfirmButton.Click();
        Assert.Equal("二", Box.m_Content.Text);
    }

    [Fact]
    public void Short_messages_stand_above_each_other_and_go()
    {
        UITools.DisplayPopInfo("一");
        var first = UIManager.Instance.GetWindow<PopInfo>()!;
        UITools.DisplayPopInfo("二", PopKind.Refusal);
        var second = UIManager.Instance.GetWindow<PopInfo>()!;
        game.Wait(1);
        // The older message has moved up: its lower edge is at or above the top of the newer one.
        // This also needs GetWindow to return the newest of the two.
        Assert.True(first.Bar.Rect.WorldRect.y >= second.Bar.Rect.WorldRect.Top);
        game.Wait(1.5f);
        Assert.True(first.IsGone() && second.IsGone());
    }

    /// <summary>
    /// The time grows with the text: 32 characters are still there after 4 seconds and gone after
    /// 5.5, while a single one is gone within 2.5.
    /// </summary>
    [Fact]
    public void Short_messages_stay_until_they_are_read()
    {
        UITools.DisplayPopInfo(new string('长', 32));
        var message = UIManager.Instance.GetWindow<PopInfo>()!;
        game.Wait(4);
        Assert.False(message.IsGone());
        game.Wait(1.5f);
        Assert.True(message.IsGone());
    }

    [Fact]
    public void A_short_message_doesnt_outlast_a_battle()
    {
        UITools.DisplayPopInfo("阵容已上传");
        var message = UIManager.Instance.GetWindow<PopInfo>()!;
        game.Wait(0.5f);
        // The message is hidden halfway, and after 1.1 seconds in all it must be gone and not
        // reappear with the other windows.
        UIManager.Instance.HideAllWindows();
        game.Wait(0.5f);
        UIManager.Instance.ShowAllWindows();
        game.Wait(0.1f);
        Assert.True(message.IsGone());
    }

    /// <summary>
    /// Each entry opens one kind of window for a text of any length. Hint titles are cut to 15
    /// characters and notes to 80, and the rewards turn the length into a number of items, at most
    /// 60.
    /// </summary>
    public static TheoryData<string, Action<string>> Dialogs => new()
    {
        { "question", text => UITools.ShowMessageBox(text, null, null) },
        { "hint", text => UITools.ShowHintMessage(text[..Math.Min(text.Length, 15)], text) },
        { "wait", text => UITools.ShowEffectLoading(text, 9, null) },
        { "input", text => UIManager.Instance.ShowWindow<InputMessagePanel>()!.Show(text, null) },
        { "note", text => UITools.DisplayPopInfo(text[..Math.Min(text.Length, 80)]) },
        { "rewards", text => UITools.ShowBonusPanel(text.Take(60).Select((_, i) => new BonusShowInfo { Key = $"{i}", Name = "玉尺之章心得", Count = 999_999_999 }), null) },
    };

    /// <summary>
    /// The entries hold delegates, which xUnit can't serialise, so they are read when the test runs
    /// and not at discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Dialogs), DisableDiscoveryEnumeration = true)]
    public void Dialogs_hold_whatever_they_are_given(string name, Action<string> show)
    {
        foreach (var length in (int[])[1, 30, 400, 3000])
        {
            show(new string('长', length));
            game.Wait(0.4f);
            Assert.True(!game.Misfits.Any(), $"{name} of {length}: {game.Misfits.FirstOrDefault()}");
            // Clears the screen and waits, so that a window still on its way out isn't measured
            // with the next length.
            UIManager.Instance.CloseAllWindows();
            game.Wait(0.3f);
        }
    }

    /// <summary>
    /// The highest priority comes first: 5, 3, 1, whatever the order given.
    /// </summary>
    [Fact]
    public void Rewards_are_listed_by_importance()
    {
        BonusShowInfo[] rewards = [new() { Name = "铜", Priority = 1 }, new() { Name = "金", Count = 3, Priority = 5 }, new() { Name = "银", Priority = 3 }];
        UITools.ShowBonusPanel(rewards, () => answers.Add("closed"));
        var panel = UIManager.Instance.GetWindow<ShowBonusPanel>()!;
        var items = panel.m_BonusRoot.Owner.AllBelow<BonusItemUI>();
        Assert.Equal(["金", "银", "铜"], items.Select(item => item.m_NameText.Text));
        Assert.Equal("3", items[0].m_CountText.Text);
        panel.m_BackButton.Click();
        Assert.Equal(["closed"], answers);
    }

    [Fact]
    public void The_windows_of_a_code_module_are_known_by_name()
    {
        UIManager.Instance.ReloadType(typeof(MessageBox).Assembly);
        Assert.Same(typeof(MessageBox), UIManager.Instance.WindowTypes[nameof(MessageBox)]);
        Assert.DoesNotContain(nameof(UIWindowWidget), UIManager.Instance.WindowTypes.Keys);
    }

    [Fact]
    public void A_click_beside_a_hint_closes_it()
    {
        UITools.ShowHintMessage("破甲", "受到的伤害提高百分之十五。");
        game.Wait(0.3f);
        World.Tap(new Vector2(20, 20));
        Assert.Null(UIManager.Instance.GetWindow<HintInfoWindow>());
    }

    [Fact]
    public void A_full_screen_window_hides_what_lies_below_until_it_closes()
    {
        UITools.ShowConfirmBox("一");
        var box = Box;
        UIManager.Instance.ShowWindow<RoguelikeDeckPanel>();
        Assert.False(box.IsActive);
        UITools.DisplayPopInfo("二");
        Assert.True(UIManager.Instance.GetWindow<PopInfo>()!.SortingOrder > UIManager.Instance.GetWindow<RoguelikeDeckPanel>()!.SortingOrder);

        UIManager.Instance.CloseWindow<RoguelikeDeckPanel>();
        Assert.True(box.IsActive);
    }

    /// <summary>
    /// Escape passes over the short message on top and answers the question below it with no. The
    /// next one closes the panel. A box with only a confirm button takes Escape as its
    /// confirmation, and the sign for a connection swallows it, so the panel stays.
    /// </summary>
    [Fact]
    public void Escape_takes_the_way_back_of_the_topmost_window()
    {
        UIManager.Instance.ShowWindow<RoguelikeDeckPanel>();
        UITools.ShowMessageBox("买吗？", () => answers.Add("yes"), () => answers.Add("no"));
        UITools.DisplayPopInfo("提示");
        game.Wait(0.3f);
        World.Tap(Key.Escape);
        Assert.Equal(["no"], answers);
        Assert.NotNull(UIManager.Instance.GetWindow<RoguelikeDeckPanel>());
        World.Tap(Key.Escape);
        Assert.Null(UIManager.Instance.GetWindow<RoguelikeDeckPanel>());
        UITools.ShowConfirmBox("买到了", () => answers.Add("told"));
        World.Tap(Key.Escape);
        Assert.Equal("told", answers[^1]);

        UIManager.Instance.ShowWindow<RoguelikeDeckPanel>();
        UITools.ShowConnect();
        World.Tap(Key.Escape);
        Assert.NotNull(UIManager.Instance.GetWindow<RoguelikeDeckPanel>());
    }
}
