namespace Scripts.GameMap.EventsGraph;

public sealed class K7NodeLoadMap : LoadMapNode
{
    public GameChapterSceneAsset? NextScene;

    protected override (Asset? Map, string? Scene) Next => (NextScene, NextScene?.SceneAsset);
}
