namespace Scripts.GameMap;

/// <summary>Names an object of the map, whichever map that is.</summary>
public sealed class SceneBindingOption
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger(nameof(SceneBindingOption));
    private static SceneObjectBindingV2? _config;
    private static DropBindingOptions? _cachedOption;

    [NamedIn("*.scene", "Group")] public string m_Group = "";
    [NamedIn("*.scene", "Key")] public string m_BindingKey = "";

    public static List<string>? Groups => _cachedOption?.Groups;

    /// <summary>What authors can choose from in this group.</summary>
    public List<string>? BindingKeys => string.IsNullOrEmpty(m_Group) ? null : GameChapterConfig.Instance.GetGroupValues(m_Group);

    /// <summary>After each scene that is loaded: from now on options mean its objects.</summary>
    public static void LinkSceneConfig()
    {
        _config = SceneObjectBindingV2.Current;
        if (_config is null)
            logger.WarnOnce("本场景没有找到SceneObjectBindingV2：[{0}]", World.Current.Scenes.Active.Name);
        else
            _cachedOption = new() { Bindings = _config };
    }

    /// <summary>Its scene is closed, and would stay in memory for as long as it is named here.</summary>
    internal static void Forget(SceneObjectBindingV2 table)
    {
        if (_config == table)
            _config = null;
        if (_cachedOption?.Bindings == table)
            _cachedOption = null;
    }

    public static void RefreshCache()
    {
        if (_cachedOption?.Bindings.Alive() is not { } table)
        {
            logger.WarnOnce("绑定集为空！");
            return;
        }
        _cachedOption.Groups = table.GetAllGroupKey();
        _cachedOption.Keys = [];
        foreach (var group in table.Groups)
            _cachedOption.Keys.Add(group.Group, group.GetAllKeys());
    }

    /// <summary>An author chose another group.</summary>
    public void OnGroupChanged()
    {
        if (BindingKeys?.Contains(m_BindingKey) != true)
            m_BindingKey = "";
    }

    /// <summary>The object; null when this map has none of that name.</summary>
    public SceneObject? TheFinalObj() => _config.Alive()?.GetObj(m_Group, m_BindingKey).Alive();

    public bool ContainsKey(string key) => m_BindingKey?.Contains(key, StringComparison.Ordinal) == true;

    /// <summary>Whether it names something at all.</summary>
    public bool NullCheck() => !string.IsNullOrEmpty(m_Group) && !string.IsNullOrEmpty(m_BindingKey);

    public override string ToString() => $"{m_Group}/{m_BindingKey}";
}

/// <summary>What authors can choose from for a <see cref="SceneBindingOption"/>.</summary>
public sealed class DropBindingOptions
{
    public SceneObjectBindingV2? Bindings;
    public List<string> Groups = [];
    public Dictionary<string, List<string>> Keys = [];
}

/// <summary>Names an object by what the whole chapter offers, or an argument of a function graph.</summary>
public sealed class BindingOption
{
    public string m_Group = "";
    public string m_BindingKey = "";

    public static List<string> Groups => GameChapterConfig.Instance.GetKeys();
    public List<string>? BindingKeys => string.IsNullOrEmpty(m_Group) ? null : GameChapterConfig.Instance.GetGroupValues(m_Group);

    public void OnGroupChanged()
    {
        GameChapterConfig.Instance.RefreshKeysCache();
        if (BindingKeys?.Contains(m_BindingKey) != true)
            m_BindingKey = "";
    }
}

public sealed class ValueTypeOption
{
    public string m_BindingKey = "";

    public static List<string> BindingKeys => GameChapterConfig.Instance.GetKeys();
}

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

public sealed class BindingGroupNew
{
    public string Group = "";
    public List<string> Bindings = [];
}
