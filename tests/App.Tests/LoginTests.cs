using K7.ServerAPI;

namespace App.Tests;

[Collection(WholeGame.Tests)]
public sealed class QuickLoginTests(WholeGame game)
{
    [Fact]
    public void A_new_player_is_there_at_once_and_comes_back_as_he_was()
    {
        var data = game.World.Complete(QuickLogin.Enter("quick", "secret", "阿青"));
        Assert.Equal(("阿青", 4), (data.Name, data.GetDeckRoleCards(0).Length));
        var again = game.World.Complete(QuickLogin.Enter("quick", "secret", "阿红"));
        Assert.Equal((data.Uid, "阿青"), (again.Uid, again.Name));
        Assert.Throws<InvalidOperationException>(() => game.World.Complete(QuickLogin.Enter("quick", "wrong", "阿青")));
    }

    [Fact]
    public void A_login_is_remembered_and_its_token_hidden()
    {
        game.Clear();
        using (var logic = new LoginLogic())
        {
            logic.RefreshTokenRecords("早到客", "knock", null);
            logic.RefreshTokenRecords("听雨客", "open sesame", null);
        }
        var kept = game.World.Preferences.GetText("TOKEN_LIST_PP_KEY");
        Assert.Contains("听雨客", kept);
        Assert.DoesNotContain("open sesame", kept);
        using var next = new LoginLogic();
        game.World.Complete(next.Init());
        Assert.Equal("open sesame", next.TokenRecords[0].Token);
        game.World.Preferences.DeleteAll();
    }
}

[Collection(WholeGame.Tests)]
public sealed class MainMenuTests(WholeGame game)
{
    [Fact]
    public void Whoever_waits_for_the_main_menu_hears_of_the_title()
    {
        var heard = false;
        void Hear(bool isFirst) => heard = true;

        ApplicationEventHub.OnMainSceneLoaded += Hear;
        try
        {
            _ = game.World.Scenes.Load("Title").Result;
            game.Until(() => heard);
        }
        finally
        {
            ApplicationEventHub.OnMainSceneLoaded -= Hear;
        }
    }
}
