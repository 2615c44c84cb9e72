using Engine;
using K7.ServerAPI;

namespace QinglanValley.Tests;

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
