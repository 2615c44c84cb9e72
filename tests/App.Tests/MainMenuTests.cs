namespace QinglanValley.Tests;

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
