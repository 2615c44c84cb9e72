namespace Scripts.GameMap.EventsGraph;

public sealed class K7NodeLoadMapV2 : LoadMapNode
{
    public K7GameChapterSceneAsset? NextScene;

    protected override (Asset? Map, string? Scene) Next => (NextScene, NextScene?.SceneAsset);
}
