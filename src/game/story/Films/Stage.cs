namespace ZiruZudidu;

/// <summary>The objects of a stage that films name: places, cameras, props.</summary>
public sealed class StudioBindingReference : BindingTable<BindingObjectGroup, BindingObjectPair>
{
    public static StudioBindingReference? Current => World.Current.Scenes.Only<StudioBindingReference>();

    protected override void OnDestroyed() => StudioSceneBindingOption.Forget(this);
}

public sealed class BindingObjectGroup : BoundGroup<BindingObjectPair>
{
    /// <summary>For authors: a line without key or without object.</summary>
    public bool bHasNull;

    public void JudgeDuplicateAndNull()
    {
        bHasDuplicate = BoundNames.HasTwice(Bindings, new BindingInstCompareByKey());
        bHasNull = Bindings.Exists(one => string.IsNullOrEmpty(one.Key) || one.Obj.IsGone());
    }
}

public sealed class BindingObjectPair : BoundPair;

/// <summary>Names an object of the stage, whichever stage that is.</summary>
public sealed class StudioSceneBindingOption
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger(nameof(StudioSceneBindingOption));
    private static StudioBindingReference? _config;
    private static DropBindingOptions? _cachedOption;

    [NamedIn("*.scene", "Group")] public string m_Group = "";
    [NamedIn("*.scene", "Key")] public string m_BindingKey = "";

    public static List<string>? Groups
    {
        get
        {
            if (_cachedOption is null)
                LinkSceneConfig();
            return _cachedOption?.Groups;
        }
    }

    public List<string>? BindingKeys => string.IsNullOrEmpty(m_Group) ? null : StudioBindingReference.Current?.GetGroupKeys(m_Group);

    /// <summary>After each scene that is loaded: from now on options mean its objects.</summary>
    public static void LinkSceneConfig()
    {
        _config = StudioBindingReference.Current;
        if (_config is null)
            _Logger.WarnOnce("本场景没有找到SceneObjectBindingV2：[{0}]", World.Current.Scenes.Active.Name);
        else
            _cachedOption = new() { Bindings = _config };
    }

    /// <summary>Its scene is closed, and would stay in memory for as long as it is named here.</summary>
    internal static void Forget(StudioBindingReference table)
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
            _Logger.WarnOnce("绑定集为空！");
            return;
        }
        _cachedOption.Groups = table.GetAllGroupKey();
        _cachedOption.Keys = [];
        foreach (var group in table.Groups)
            _cachedOption.Keys.Add(group.Group, group.GetAllKeys());
    }

    /// <summary>The object; null when this stage has none of that name.</summary>
    public SceneObject? GetGameObject() => _config.Alive()?.GetObj(m_Group, m_BindingKey).Alive();

    public sealed class DropBindingOptions
    {
        public StudioBindingReference? Bindings;
        public List<string> Groups = [];
        public Dictionary<string, List<string>> Keys = [];
    }
}

/// <summary>What an editor shows of a stage. Its keys are kept by <see cref="StudioSceneKeyBindingAsset"/> alone.</summary>
public sealed class StudioSceneInfo : KXSingleton<StudioSceneInfo>
{
    public string m_Name = "";
    public string m_Desc = "";

    public void LoadSceneInfo(StudioSceneKeyBindingAsset asset) { }
    public void AddBindingKey(string key) { }
    public void RemoveBindingKey(string key) { }
}

/// <summary>The names that a film uses, for authors to choose from.</summary>
public sealed class StudioSceneKeyBindingAsset : KeyBindingAsset;
