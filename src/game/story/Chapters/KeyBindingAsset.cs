namespace Scripts.GameMap;

/// <summary>The names by which graphs know objects, for authors to choose from.</summary>
public class KeyBindingAsset : Asset
{
    public List<BindingGroupNew> BindingGroup = [];

    public bool HasKey(string group, string key) => Find(group)?.Bindings.Contains(key) == true;

    /// <summary>False when it was there already.</summary>
    public bool AddKey(string group, string key)
    {
        var known = Find(group);
        if (known?.Bindings.Contains(key) == true)
            return false;
        if (known is null)
            BindingGroup.Add(known = new() { Group = group });
        known.Bindings.Add(key);
        return true;
    }

    private BindingGroupNew? Find(string group) => BindingGroup.Find(one => one.Group == group);

    public enum Type
    {
        Global = 0,
        Chapter = 1,
        Scene = 2,
    }
}
