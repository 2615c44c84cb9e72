namespace Scripts.GameMap;

/// <summary>For the names without groups.</summary>
public sealed class SceneBindingOverride : BindingOverride
{
    public List<BindInstance> Bindings = [];

    /// <summary>Changes nothing: names in groups are the work of <see cref="SceneBindingOverrideV2"/>.</summary>
    public void OverrideV2() { }

    protected override void Apply()
    {
        if (Scenes.First<SceneObjectBinding>() is not { } table)
            return;
        foreach (var own in Bindings)
            table.GetByKey(own.Key)?.Bind = own.Bind;
    }
}
