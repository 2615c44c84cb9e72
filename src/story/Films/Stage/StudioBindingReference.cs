namespace ZiruZudidu;

/// <summary>The objects of a stage that films name: places, cameras, props.</summary>
public sealed class StudioBindingReference : BindingTable<BindingObjectGroup, BindingObjectPair>
{
    public static StudioBindingReference? Current => World.Current.Scenes.Only<StudioBindingReference>();

    protected override void OnDestroyed() => StudioSceneBindingOption.Forget(this);
}
