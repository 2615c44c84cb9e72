namespace ZiruZudidu;

/// <summary>The names that a film uses, for authors to choose from.</summary>
public sealed class StudioSceneKeyBindingAsset : Asset
{
    public List<BindingGroup> BindingGroup = [];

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

    private BindingGroup? Find(string group) => BindingGroup.Find(one => one.Group == group);
}
