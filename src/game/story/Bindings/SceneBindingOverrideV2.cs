namespace Scripts.GameMap;

/// <summary>For the names in groups: each group that has a key gets the new object.</summary>
public sealed class SceneBindingOverrideV2 : BindingOverride
{
    public List<BindingInst> Bindings = [];
    public bool bHasKeyDuplicate;

    public void JudgeDuplicate() => bHasKeyDuplicate = BoundNames.HasTwice(Bindings, new BindingInstCompareByKey());

    /// <summary>For authors: takes over what the older component beside it holds.</summary>
    public void CopyFromV1()
    {
        if (Scenes.First<SceneBindingOverride>() is { } older)
            Bindings = [.. older.Bindings.Select(one => new BindingInst { Key = one.Key, Obj = one.Bind })];
    }

    protected override void Apply()
    {
        if (SceneObjectBindingV2.Current is not { } table)
            return;
        foreach (var own in Bindings)
        {
            foreach (var group in table.Groups)
                group.GetByKey(own.Key)?.Obj = own.Obj;
        }
    }
}
