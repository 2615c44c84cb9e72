namespace Scripts.GameMap;

/// <summary>Part of a map that comes later: while it is on, names of the map's table mean its own objects.</summary>
public abstract class BindingOverride : Component
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(3);

    private DateTimeOffset _lastOverride = DateTimeOffset.MinValue;

    protected override void OnEnabled() => Override();

    /// <summary>Not again within three seconds.</summary>
    public void Override()
    {
        var now = Time.Clock.GetUtcNow();
        if (now - _lastOverride < Pause)
            return;
        _lastOverride = now;
        Apply();
    }

    /// <summary>For authors.</summary>
    public void OverrideBinding() => Override();

    protected abstract void Apply();
}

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
