/*
 * Logs in three times under one account name: the first call makes the player, the second returns
 * the same Uid and ignores the new name, and a wrong password throws.
 */
namespace QinglanValley.Tests;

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
}
