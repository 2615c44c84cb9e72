namespace Scripts.GameMap.EventsGraph;

/// <summary>A graph that belongs to an object of a scene. An event on the same object prefers it.</summary>
public sealed class K7SceneGraph : Component
{
    [Authored(Main = true)]
    public K7NodeGraph? graph;
}
