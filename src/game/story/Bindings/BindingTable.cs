namespace Scripts.GameMap.EventsGraph;

/// <summary>What a scene offers to graphs: objects by group and key.</summary>
public abstract class BindingTable<TGroup, TPair> : Component where TGroup : BoundGroup<TPair> where TPair : BoundPair
{
    public List<TGroup> Groups = [];

    /// <summary>For authors: some key is there twice.</summary>
    public bool bHasKeyDuplicate;

    /// <summary>For authors: two groups have the same name.</summary>
    public bool bHasGroupKeyDuplicate;

    /// <summary>Null when there is none, or more than one.</summary>
    public TGroup? GetGroup(string gKey) => BoundNames.OnlyOne(Groups, gKey, static group => group.Group, "错误：定义了重复的group：");
    public SceneObject? GetObj(string gKey, string key) => GetGroup(gKey)?.GetBindingObject(key);
    public TPair? GetInst(string gKey, string key) => GetGroup(gKey)?.GetByKey(key);
    public List<string>? GetGroupKeys(string gKey) => GetGroup(gKey)?.GetAllKeys();
    public List<string> GetAllGroupKey() => [.. Groups.Select(group => group.Group)];

    /// <summary>For authors: sets the marks above.</summary>
    public void JudgeDuplicate()
    {
        bHasGroupKeyDuplicate = BoundNames.HasTwice(GetAllGroupKey());
        bHasKeyDuplicate = BoundNames.HasTwice([.. Groups.SelectMany(group => group.GetAllKeys())]);
    }
}
