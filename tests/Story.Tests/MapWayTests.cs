using Engine.Tests.Content;
using QinglanValley;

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

    [Fact]
    public void Maps_that_lead_to_each_other_stop_somewhere()
    {
        using var game = new ScreenTest();
        using var content = new ContentFolder();
        foreach (var (here, there) in (ReadOnlySpan<(string, string)>)[("a", "b"), ("b", "a")])
        {
            content.Write($"~/own/{here}.scene", $"/Map: {{K7GameSceneConfig: {{}}, K7SceneLoader: {{}}, SampleGameEvent: {{m_NodeGraph: ~/own/to_{there}.asset}}}}");
            content.Write($"~/own/{here}.asset", $"{{class: K7GameChapterSceneAsset, SceneAsset: Assets/BuildSource/own/{here}.scene}}");
            content.Write($"~/own/to_{here}.asset", $$$"""
                class: K7NodeGraph
                nodes:
                - {id: 1, class: K7NodeOnLoad, out: {next: 2}}
                - {id: 2, class: K7NodeLoadMapV2, NextScene: ~/own/{{{there}}}.asset}
                """);
        }
        content.Open(game.World);
        game.World.Complete(MapScenes.Open("Assets/BuildSource/own/a.scene"));
        game.Until(() => game.Errors.Count > 0);
        game.Wait(1);
        Assert.False(game.IsOpen<LoadingPanelUI>());
        Assert.All(game.Errors, error => Assert.Contains("地图一直在切换", error));
        game.Errors.Clear();
    }
}
