namespace Scripts.GameMap.EventsGraph;

/// <summary>One line of a <see cref="BoundGroup{TPair}"/>.</summary>
public abstract class BoundPair : IBound
{
    public string Key { get; set; } = "";
    public SceneObject? Obj;
}
