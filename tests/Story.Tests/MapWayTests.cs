/*
 * Checks that a trip to a missing map returns null, logs a single error that names the map, and
 * takes away the black screen that was put up before it.
 */
namespace Story.Tests;

public sealed class MapWayTests
{
    [Fact]
    public void Who_sets_out_for_a_map_that_is_missing_sees_where_he_stays()
    {
        using var game = new ScreenTest();
        var dark = new SceneObject("dark").Add<StoryScreen>();
        dark.m_Screen = Canvas.Create("canvas").Owner.Add<Image>();
        dark.BlackScreen(0, null);
        game.Wait(0.1f);
        Assert.Null(game.World.Complete(MapScenes.Open("Assets/nowhere")));
        game.Wait(1);
        Assert.False(dark.m_Screen.Owner.Active);
        Assert.Contains("nowhere", Assert.Single(game.Errors));
        game.Errors.Clear();
    }
}
