using Engine;
using K7.GameMap;

namespace QinglanValley.Tests;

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
