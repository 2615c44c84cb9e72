namespace Scripts.GameMap.EventsGraph;

/// <summary>Takes away a part that <see cref="K7NodeDynObj"/> added.</summary>
public sealed class K7NodeClearDynObj : K7SimpleNode
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger(nameof(K7NodeClearDynObj));

    public SceneObject? Prefab;

    protected internal override Task DoExecute()
    {
        var scenes = World.Current.Scenes;
        var parts = scenes.All<BindingOverride>();
        if (parts.Count == 0)
            logger.Error("没有找到任何动态物体集合");
        else if (parts.Find(part => IsCopy(part.Owner))?.Owner is { } copy)
        {
            logger.Info("删除动态物体集合：{0}：{1}", Prefab!.Name, copy.Name);
            copy.Destroy();
            scenes.First<EventTriggerPanelUI>()?.RemoveAll();
        }
        return Task.CompletedTask;
    }

    private bool IsCopy(SceneObject thing) =>
        Prefab is not null && thing.Name == Prefab.Name + "(Clone)"
        && thing.Transform.Children.Select(child => child.Owner.Name).SequenceEqual(Prefab.Transform.Children.Select(child => child.Owner.Name));
}
