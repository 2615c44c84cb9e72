using System.Diagnostics.CodeAnalysis;

namespace Scripts.GameMap;

/// <summary>Flags that authors declared, and how they stand now. What graphs change is forgotten when the game ends.</summary>
public class StoryFlagSet : Asset
{
    public List<FlagGroup> GroupKeys = [];

    /// <summary>For authors: two groups have the same name.</summary>
    public bool bHasDuplicate;

    [Authored] private StringIntDictionary _tempFlags = new();

    public void SetValue(string flag, int value) => _tempFlags.Values[flag] = value;
    public void Increment(string flag, int value) => SetValue(flag, _tempFlags.Values.GetValueOrDefault(flag) + value);
    public void Decrement(string flag, int value) => Increment(flag, -value);
    public bool ContainFlag(string flag, out int value) => _tempFlags.Values.TryGetValue(flag, out value);
    public void ClearFlags() => _tempFlags.Values.Clear();

    internal void Reset() => _tempFlags.Reset();

    internal StoryFlagSet Copy()
    {
        var copy = new StoryFlagSet { Name = Name, GroupKeys = GroupKeys };
        foreach (var (flag, value) in _tempFlags.Values)
            copy.SetValue(flag, value);
        return copy;
    }

    public void JudgeDuplicate() => bHasDuplicate = BoundNames.HasTwice(GroupKeys, new FlagGroupCompareByGroup());

    /// <summary>A map that is kept as two lists of the same length.</summary>
    public abstract class EngineSerializedDictionary<TKey, TValue> where TKey : notnull
    {
        [Authored] private List<TKey> keyData = [];
        [Authored] private List<TValue> valueData = [];
        private Dictionary<TKey, TValue>? values;

        [NotAuthored]
        public Dictionary<TKey, TValue> Values => values ??= Read();

        internal void Reset() => values = null;

        private Dictionary<TKey, TValue> Read()
        {
            var read = new Dictionary<TKey, TValue>();
            foreach (var (key, value) in keyData.Zip(valueData))
                read[key] = value;
            return read;
        }
    }

    public sealed class StringIntDictionary : EngineSerializedDictionary<string, int>;
}

public sealed class FlagGroup
{
    public string Group = "";
    public List<string> Flags = [];

    /// <summary>For authors: a flag is there twice.</summary>
    public bool bHasDuplicate;

    public void JudgeDuplicate() => bHasDuplicate = BoundNames.HasTwice(Flags);
}

public sealed class FlagGroupCompareByGroup : IEqualityComparer<FlagGroup>
{
    public bool Equals(FlagGroup? x, FlagGroup? y) => x is not null && y is not null && x.Group == y.Group;
    public int GetHashCode([DisallowNull] FlagGroup obj) => obj.Group.GetHashCode(StringComparison.Ordinal);
}

/// <summary>Gives a scene a set of flags.</summary>
public class SceneStoryKeySet : Component
{
    public StoryFlagSet? flagSet;
}

/// <summary>A <see cref="SceneStoryKeySet"/> for a certain kind of set.</summary>
public abstract class SceneStoryKeySet<T> : SceneStoryKeySet where T : StoryFlagSet
{
    [NotAuthored]
    public T? KeySet { get => flagSet as T; set => flagSet = value; }
}
