namespace Scripts.GameMap.EventsGraph;

/// <summary>The objects that the older nodes of a map's graphs name, without groups.</summary>
public sealed class SceneObjectBinding : Component
{
    public List<BindInstance> Bindings = [];

    public SceneObject? GetBindingObject(string key) => GetByKey(key)?.Bind;
    public BindInstance? GetByKey(string key) => BoundNames.OnlyKey(Bindings, key);
    public List<string> GetAllKeys() => [.. Bindings.Select(one => one.Key)];
    public void AddBinding(BindInstance binding) => Bindings.Add(binding);

    /// <summary>For authors: tells the first key that is there twice.</summary>
    public void CheckDuplicateKey()
    {
        foreach (var one in Bindings)
        {
            if (Bindings.Count(other => other.Key == one.Key) < 2)
                continue;
            EngineConsole.Error("存在KEY冲突，KEY=" + one.Key);
            return;
        }
        EngineConsole.Info("OK");
    }
}
