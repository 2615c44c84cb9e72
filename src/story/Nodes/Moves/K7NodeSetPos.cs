namespace Scripts.GameMap.EventsGraph;

/// <summary>Puts something on a marker, looking the way it looks.</summary>
public sealed class K7NodeSetPos : K7SimpleNode
{
    [InPort] public SceneObject? obj;
    [InPort] public Transform? pos;

    protected internal override Task DoExecute()
    {
        Staging.Place(GetInputValue(nameof(obj), obj), GetInputValue(nameof(pos), pos)?.Owner);
        return Task.CompletedTask;
    }
}
