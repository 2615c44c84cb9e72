namespace Scripts.GameMap;

/// <summary>For the names without groups.</summary>
public sealed class SceneBindingOverride : BindingOverride
{
    public List<BindInstance> Bindings = [];

    protected override void Apply()
    {
        if (Scenes.First<SceneObjectBinding>() is not { } table)
            return;
        foreach (var own in Bindings)
            table.GetByKey(own.Key)?.Bind = own.Bind;
    }
}
