namespace Scripts.GameMap.EventsGraph;

/// <summary>Objects of a scene that belong together, each under a key.</summary>
public abstract class BoundGroup<TPair> where TPair : BoundPair
{
    public string Group = "";
    public List<TPair> Bindings = [];

    /// <summary>For authors: two objects have the same key.</summary>
    public bool bHasDuplicate;

    public SceneObject? GetBindingObject(string key) => GetByKey(key)?.Obj;
    public TPair? GetByKey(string key) => BoundNames.OnlyKey(Bindings, key);
    public List<string> GetAllKeys() => [.. Bindings.Select(one => one.Key)];
}
