using System.Text.RegularExpressions;

namespace Screens.Tests;

public sealed partial class SimpleDialogUITests : IDisposable
{
    private const string TwentyLetters = "门口那位进来说话外头的风不请客你坐吧好";

    private readonly ScreenTest game = new();

    public void Dispose()
    {
        SimpleDialogUI.JumpOverFlag = false;
        game.Dispose();
    }

    [Theory]
    [InlineData(TwentyLetters + "吗")]
    [InlineData("<color=yellow>" + TwentyLetters + "</color>吗")]
    public void A_line_is_written_then_read_with_a_click_each(string content)
    {
        var (dialog, read) = Say(content);
        game.Wait(0.9f);
        Assert.InRange(dialog.m_DialogContent.Shown, 15, 19);
        game.Tap(dialog.m_BlackBg);
        Assert.Equal(int.MaxValue, dialog.m_DialogContent.Shown);
        Assert.False(read.IsCompleted);
        game.Tap(dialog.m_DialogContent);
        Assert.True(read.IsCompleted && dialog.IsDestroyed);
    }

    [Fact]
    public void Skipping_passes_all_lines_up_to_a_real_question()
    {
        var (dialog, read) = Say(TwentyLetters);
        dialog.m_JumpOverButton.Click();
        game.Wait(0.1f);
        Assert.True(read.IsCompleted);
        (_, read) = Say(TwentyLetters);
        game.Wait(0.2f);
        Assert.False(read.IsCompleted);
        game.Wait(0.1f);
        Assert.True(read.IsCompleted);
        Assert.Equal(0, game.World.Complete(Ask("走")));

        var answer = Ask("走", "不走");
        game.Wait(2);
        Assert.False(SimpleDialogUI.JumpOverFlag || answer.IsCompleted);
        game.Tap(game.Window<SimpleDialogUI>().m_SelectButtons[1]);
        Assert.Equal(1, game.World.Complete(answer));
    }

    [Theory]
    [InlineData("pei_jiujin", true, true, false)]
    [InlineData("pei_jiujin", false, false, true)]
    [InlineData("", true, false, false)]
    [InlineData("nobody", true, false, false)]
    public void Who_speaks_is_seen_on_his_side(string role, bool isLeft, bool left, bool right)
    {
        var dialog = game.Open<SimpleDialogUI>();
        _ = dialog.ShowDialog(role, "来了？", isLeft);
        Assert.Equal((left, right), (dialog.m_CharacterLeft.Owner.Active, dialog.m_CharacterRight.Owner.Active));
    }

    [Fact]
    public void A_line_over_a_picture_leaves_it_as_bright_as_it_is()
    {
        game.Open<AVGBackground>().Show("qinglan", 0.5f);
        game.Wait(0.6f);
        Assert.Equal(new Color(0.5f, 0.5f, 0.5f), game.Window<AVGBackground>().m_Background.Color);
        Assert.Equal(0, game.Open<SimpleDialogUI>().m_BlackBg.Color.a);
    }

    /// <summary>Who writes scripts doesn't see the box.</summary>
    [Fact]
    public void Every_line_of_the_scripts_has_room()
    {
        var (dialog, _) = Say("");
        game.Wait(0.3f);
        var assets = game.World.Assets;
        var lines = assets.Open.SelectMany(bundle => bundle.Keys).Where(key => key.EndsWith(".lua", StringComparison.Ordinal))
            .SelectMany(key => Quoted().Matches(assets.Get<TextAsset>(key)!.Text)).Select(quoted => quoted.Groups[1].Value.Replace("\\n", "\n", StringComparison.Ordinal)).ToList();
        Assert.NotEmpty(lines);
        Assert.DoesNotContain(lines, line =>
        {
            var text = dialog.m_DialogContent;
            text.Text = $"骨铃婆婆\n{line}";
            return text.Rect.WorldRect.Top - text.TextSize.y < dialog.m_DialogBox.WorldRect.y + 24;
        });
    }

    [GeneratedRegex("\"([^\"\\n]*\\p{IsCJKUnifiedIdeographs}[^\"\\n]*)\"")]
    private static partial Regex Quoted();

    private (SimpleDialogUI Dialog, Task Read) Say(string content)
    {
        var dialog = UIManager.Instance.ShowWindow<SimpleDialogUI>()!;
        return (dialog, dialog.ShowDialog("pei_jiujin", content, isLeft: true));
    }

    private static Task<int> Ask(params string[] options) => UIManager.Instance.ShowWindow<SimpleDialogUI>()!.ShowSelect(null, "走吗？", isLeft: true, options);
}
