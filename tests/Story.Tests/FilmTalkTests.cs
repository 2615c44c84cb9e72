/*
 * Tests the dialog window of films through its buttons: lines that appear letter by letter, faces,
 * choices, and ways to break off. Show, ShowSelect and ShowImageButton return tasks that end when
 * the player has read or chosen, and the tests move time on and look at the task and the window
 * together. Read is the short way through a line whose reading isn't the point of a test.
 */
using ZiruZudidu;

namespace Story.Tests;

public sealed class FilmTalkTests : ScreenTest
{
    /// <summary>
    /// Ten characters at a tenth of a second each make a line of one second, on which the times in
    /// these tests are built.
    /// </summary>
    private const string Ten = "灯油不多了您看走哪儿";

    private readonly UI.DialogPanelUI talk;

    public FilmTalkTests() => talk = Open<UI.DialogPanelUI>();

    [Fact]
    public void The_first_click_completes_a_line_and_the_next_one_goes_on()
    {
        var read = talk.Show(Who("ji_hanyan"), Ten);
        // A new speaker needs 0.3 seconds to appear. The other 0.55 show about five letters, and
        // the range allows one more or less.
        Wait(0.3f + 0.55f);
        Assert.InRange(talk.dialogText.Shown, 4, 6);
        Tap(talk.coverButton);
        // The largest int stands for the whole text being shown.
        Assert.Equal((int.MaxValue, true), (talk.dialogText.Shown, talk.Next.Active));
        Assert.False(read.IsCompleted);
        Tap(talk.coverButton);
        Assert.True(read.IsCompletedSuccessfully && talk.dialogPanel.Active);
    }

    [Fact]
    public void A_double_click_leaves_a_line_to_be_read()
    {
        var read = talk.Show(Who("ji_hanyan"), Ten);
        Wait(0.5f);
        // The second tap follows at once, too soon to count as having read the line that the first
        // one completed.
        World.Tap(talk.coverButton);
        World.Tap(talk.coverButton);
        Assert.Equal((int.MaxValue, false), (talk.dialogText.Shown, read.IsCompleted));
    }

    [Fact]
    public void A_new_speaker_takes_the_old_ones_place_when_that_one_is_out_of_sight()
    {
        Read(talk.Show(Who("ji_hanyan"), Ten));
        Assert.Equal("纪寒砚", talk.roleName.Text);
        var next = talk.Show(Who("mo_zhezhi"), Ten);
        // The names change somewhere between 0.1 and 0.22 seconds, when the old picture is out of
        // sight.
        Wait(0.1f);
        Assert.Equal("纪寒砚", talk.roleName.Text);
        Wait(0.12f);
        Assert.Equal(("莫折枝", "mo_zhezhi"), (talk.roleName.Text, talk.characterImage.Sprite!.Name));
        Read(next);
        // Who goes on speaking is there already.
        _ = talk.Show(Who("mo_zhezhi"), Ten);
        // Without an entrance the letters begin immediately: 0.25 seconds give two of them.
        Wait(0.25f);
        Assert.Equal(2, talk.dialogText.Shown);
    }

    [Theory]
    [InlineData("默认", true, true)]
    [InlineData("生气", true, false)]
    [InlineData("nobody knows it", false, false)]
    public void Only_the_usual_face_moves(string head, bool isSeen, bool moves)
    {
        _ = talk.Show(Who("ji_hanyan"), Ten, head);
        Wait(0.5f);
        Assert.Equal((isSeen, moves, moves), (talk.characterImage.Owner.Active, talk.talkAnimation.Owner.Active, talk.faceAnimation.Owner.Active));
        // 2.2 seconds have passed by now. The last letter came at about 1.3, so the mouth still
        // has a little time left before it rests.
        Wait(0.8f + 0.9f);
        Assert.Equal(moves, talk.talkAnimation.Owner.Active);
        // One second after the last letter the mouth comes to rest, at the end of its round.
        Wait(0.8f);
        Assert.False(talk.talkAnimation.Owner.Active);
    }

    [Fact]
    public void A_choice_can_be_made_at_once_and_nothing_of_it_comes_back_later()
    {
        var answer = talk.ShowSelect(Who("ji_hanyan"), "走哪儿？", ["左边", "右边", "先添灯油"]);
        Wait(0.05f);
        // The cover only moves lines on; it must not answer a question.
        talk.coverButton.Click();
        Assert.False(answer.IsCompleted);
        talk.selectButtons[2].Click();
        Assert.Equal(2, World.Complete(answer));
        Assert.False(talk.dialogPanel.Active);
        var next = talk.Show(Who("ji_hanyan"), Ten);
        // This is longer than the entrance and the ten letters, so anything left over from the
        // choice would have shown itself in the text.
        Wait(1.6f);
        Assert.Equal(Ten, talk.dialogText.Text);
        Read(next);
    }

    [Fact]
    public void Pictures_to_choose_from_stand_where_the_author_wants_them()
    {
        var answer = talk.ShowImageButton(Who("ji_hanyan"), "哪一颗？", [new() { X = 100, Y = -50, Content = "黑子", IsShowContent = true }, new() { X = -300, Y = 0 }]);
        Assert.False(talk.imageButtons[0].Owner.Active);
        Wait(0.5f);
        Assert.Equal(new Vector3(100, -50, 0), talk.imageButtons[0].Transform.Position);
        // Only IsShowContent turns a label on, and the second picture doesn't set it.
        Assert.Equal((true, false), (talk.imageButtons[0].Label!.Owner.Active, talk.imageButtons[1].Label!.Owner.Active));
        Tap(talk.imageButtons[1]);
        Assert.Equal(1, World.Complete(answer));
    }

    [Fact]
    public void A_click_before_the_line_begins_is_no_answer_to_it_but_a_command_ends_it_at_any_time()
    {
        var read = talk.Show(Who("ji_hanyan"), Ten);
        talk.coverButton.Click();
        Wait(0.4f);
        Assert.False(read.IsCompleted);
        talk.ForceFinishDialog();
        Assert.True(read.IsCompleted);
        read = talk.Show(Who("mo_zhezhi"), Ten);
        // This comes before the entrance is over. The wait after it lets the entrance run out, and
        // the line must still be finished.
        talk.ForceFinishDialog();
        Wait(0.5f);
        Assert.True(read.IsCompleted);
    }

    [Fact]
    public void Whoever_waits_goes_on_when_the_window_is_closed()
    {
        var answer = talk.ShowSelect(Who("ji_hanyan"), Ten, ["左边"]);
        Wait(0.1f);
        talk.Close();
        Wait(0.1f);
        // -1 means that nothing was chosen, so it can't be taken for the index of a button.
        Assert.Equal(-1, World.Complete(answer));
    }

    private RoleDialogConfigAsset Who(string name) => World.Assets.Get<RoleDialogConfigAsset>($"Assets/BuildSource/Story/cast/{name}_talk.asset")!;

    private void Read(Task line)
    {
        // This passes the entrance, during which clicks are ignored. The first tap then completes
        // the text and the second ends the line.
        Wait(0.4f);
        Tap(talk.coverButton);
        Tap(talk.coverButton);
        Assert.True(line.IsCompleted);
    }
}
