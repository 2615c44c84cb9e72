namespace QinglanValley.Tests;

public sealed class WindowTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly List<string> answers = [];

    private World World => game.World;
    private static MessageBox Box => UIManager.Instance.GetWindow<MessageBox>()!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_question_is_answered_by_a_tap_and_closes()
    {
        UITools.ShowMessageBox("开门吗？", () => answers.Add("yes"), () => answers.Add("no"));
        game.Wait(0.3f);
        var box = Box;
        Assert.Equal("开门吗？", box.m_Content.Text);
        World.Tap(box.m_CancelButton);

        Assert.Equal(["no"], answers);
        Assert.Null(UIManager.Instance.GetWindow<MessageBox>());
        Assert.False(box.IsGone());
        game.Wait(0.2f);
        Assert.True(box.IsGone());
    }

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

    [Fact]
    public void An_answer_may_ask_the_next_question()
    {
        UITools.ShowMessageBox("一", () => UITools.ShowConfirmBox("二"), null);
        Box.m_ConfirmButton.Click();
        Assert.Equal("二", Box.m_Content.Text);
    }
}
