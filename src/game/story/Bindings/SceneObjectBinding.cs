using System.Diagnostics.CodeAnalysis;

namespace Scripts.GameMap.EventsGraph;

/// <summary>The objects of a map that its graphs name.</summary>
public sealed class SceneObjectBindingV2 : BindingTable<BindingGroup, BindingInst>
{
    public static SceneObjectBindingV2? Current => World.Current.Scenes.Only<SceneObjectBindingV2>();

    protected override void OnDestroyed() => SceneBindingOption.Forget(this);
}

public sealed class BindingGroup : BoundGroup<BindingInst>
{
    public void JudgeDuplicate() => bHasDuplicate = BoundNames.HasTwice(Bindings, new BindingInstCompareByKey());
}

public sealed class BindingInst : BoundPair;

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

/// <summary>One line of a <see cref="BoundGroup{TPair}"/>.</summary>
public abstract class BoundPair : IBound
{
    public string Key { get; set; } = "";
    public SceneObject? Obj;
}

/// <summary>An object of a scene under the name by which graphs know it.</summary>
public interface IBound
{
    string Key { get; }
}

public sealed class BindingGroupCompareByGroup : IEqualityComparer<BindingGroup>
{
    public bool Equals(BindingGroup? x, BindingGroup? y) => x is not null && y is not null && x.Group == y.Group;
    public int GetHashCode([DisallowNull] BindingGroup obj) => obj.Group.GetHashCode(StringComparison.Ordinal);
}

/// <summary>Nothing equals an object without a key.</summary>
public sealed class BindingInstCompareByKey : IEqualityComparer<BoundPair>
{
    public bool Equals(BoundPair? x, BoundPair? y) => !string.IsNullOrEmpty(x?.Key) && x.Key == y?.Key;
    public int GetHashCode([DisallowNull] BoundPair obj) => string.IsNullOrEmpty(obj.Key) ? 0 : obj.Key.GetHashCode(StringComparison.Ordinal);
}

/// <summary>
/// Looks names up that should be there once. A name that is there twice is a mistake of the author: it is logged, and names nothing.
/// </summary>
internal static class BoundNames
{
    public static T? OnlyOne<T>(List<T> all, string? name, Func<T, string?> nameOf, string complaint) where T : class
    {
        T? found = null;
        foreach (var one in all)
        {
            if (nameOf(one) != name)
                continue;
            if (found is not null)
            {
                EngineConsole.Error(complaint + name);
                return null;
            }
            found = one;
        }
        return found;
    }

    public static T? OnlyKey<T>(List<T> all, string key) where T : class, IBound =>
        OnlyOne(all, key, static one => one.Key, "错误：定义了重复的KEY：");

    public static bool HasTwice<T>(IReadOnlyCollection<T> all, IEqualityComparer<T>? comparer = null) => all.Distinct(comparer).Count() != all.Count;
}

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

public sealed class BindInstance : IBound
{
    public string Key { get; set; } = "";
    public SceneObject? Bind;
}
