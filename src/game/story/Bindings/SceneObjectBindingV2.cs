namespace Scripts.GameMap.EventsGraph;

/// <summary>The objects of a map that its graphs name.</summary>
public sealed class SceneObjectBindingV2 : BindingTable<BindingGroup, BindingInst>
{
    public static SceneObjectBindingV2? Current => World.Current.Scenes.Only<SceneObjectBindingV2>();

    protected override void OnDestroyed() => SceneBindingOption.Forget(this);
}
