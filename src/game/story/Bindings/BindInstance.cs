/*
 * Pairs a key with a scene object for SceneBindingOverride, whose names have no groups.
 */
namespace Scripts.GameMap.EventsGraph;

public sealed class BindInstance : IBound
{
    public string Key { get; set; } = "";
    public SceneObject? Bind;
}
