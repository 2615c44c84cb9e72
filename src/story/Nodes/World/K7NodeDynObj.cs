namespace Scripts.GameMap.EventsGraph;

/// <summary>Adds a part to the map. Its root says by a <see cref="BindingOverride"/> which names mean its own objects.</summary>
public sealed class K7NodeDynObj : K7SimpleNode
{
    public SceneObject? Prefab;

    protected internal override Task DoExecute()
    {
        var part = (Prefab ?? throw new InvalidOperationException("没有配置动态物体集合")).Instantiate();
        part.Active = true;
        return Task.CompletedTask;
    }
}
