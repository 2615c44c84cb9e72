namespace Scripts.GameMap;

/// <summary>What graphs ask about the chapter that is played: names of objects, sets of flags, and the arguments of the function that runs.</summary>
public sealed class GameChapterConfig : KXSingleton<GameChapterConfig>
{
    /// <summary>The group of a <see cref="BindingOption"/> that names an argument of the function.</summary>
    public const string FUNCTION_VALUE_GROUP = "函数体变量";

    private readonly Dictionary<string, List<string>> _cacheAllKeys = [];
    private readonly List<Dictionary<string, object>> _scopeDict = [];
    private Dictionary<string, DropFlagOptions> _cacheAllFlags = [];
    private (K7GameChapterAsset? Chapter, string Scene) flagsOf;
    private readonly HashSet<StoryFlagSet> known = [];

    /// <summary>Null in scenes that are no maps.</summary>
    public K7GameChapterAsset? currentChapter;

    public List<string> GetKeys()
    {
        if (_cacheAllKeys.Count == 0)
            RefreshKeysCache();
        return [.. _cacheAllKeys.Keys];
    }

    public List<string> GetGroupValues(string group) =>
        group == FUNCTION_VALUE_GROUP ? GetFunctionVariantWithType(ScopeValueType.Key) : _cacheAllKeys.GetValueOrDefault(group) ?? [];

    // Functions don't say yet which arguments they take.

    public static List<string> GetFunctionVariant() => [];
    public static List<string> GetFunctionVariantWithType(ScopeValueType type) => [];

    /// <summary>The names of the chapter, then those of the scene's asset, then those of the scene itself; each once.</summary>
    public IReadOnlyDictionary<string, List<string>> RefreshKeysCache()
    {
        _cacheAllKeys.Clear();
        if (currentChapter.Alive() is not { ChapterKeys: { } chapterKeys } chapter)
            return _cacheAllKeys;
        foreach (var group in chapterKeys.BindingGroup)
            Merge(group.Group, group.Bindings);
        foreach (var group in chapter.ChapterScenes.Where(scene => scene.Name == ActiveScene).SelectMany(scene => scene.SceneBindingKeys?.BindingGroup ?? []))
        {
            if (string.IsNullOrEmpty(group.Group))
                EngineConsole.Error("存在空的绑定Key！");
            else
                Merge(group.Group, group.Bindings);
        }
        foreach (var group in SceneObjectBindingV2.Current?.Groups ?? [])
            Merge(group.Group, group.GetAllKeys());
        return _cacheAllKeys;
    }

    /// <summary>The sets "Global", "Chapter" and "Scene". They change with the chapter and the scene only.</summary>
    public Dictionary<string, DropFlagOptions> RefreshFlagsCache()
    {
        var now = (currentChapter.Alive(), ActiveScene);
        if (flagsOf == now && _cacheAllFlags.Values.All(set => !set.FlagSet.IsGone()))
            return _cacheAllFlags;
        flagsOf = now;
        _cacheAllFlags = [];
        if (now.Item1 is not { ChapterFlags: { } chapterFlags } chapter)
            return _cacheAllFlags;
        _cacheAllFlags["Global"] = Options(World.Current.Assets.Get<StoryFlagSet>(FlagSetCtrl.GlobalSetFile));
        _cacheAllFlags["Chapter"] = Options(chapterFlags);
        _cacheAllFlags["Scene"] = Options(chapter.ChapterScenes.Find(scene => scene.SceneName == now.ActiveScene)?.SceneFlags);
        return _cacheAllFlags;
    }

    /// <summary>Flags stand again as authors left them.</summary>
    public void ForgetFlags()
    {
        foreach (var set in known)
            set.Alive()?.Reset();
    }

    /// <summary>A function is called with these arguments.</summary>
    public void ScopePushValues(Dictionary<string, object> values) => _scopeDict.Add(values);

    /// <summary>The values of the innermost function; null while none runs.</summary>
    public Dictionary<string, object>? GetCurrentScopeValues() => _scopeDict.Count > 0 ? _scopeDict[^1] : null;

    /// <summary>A function has ended: its arguments go, or the newest. Functions that run side by side may end in any order.</summary>
    public void PopScopeValues(Dictionary<string, object>? values = null)
    {
        var at = values is null ? _scopeDict.Count - 1 : _scopeDict.LastIndexOf(values);
        if (at < 0)
            EngineConsole.Error("作用域Pop异常，请检查代码");
        else
            _scopeDict.RemoveAt(at);
    }

    private static string ActiveScene => World.Current.Scenes.Active.Name;

    private DropFlagOptions Options(StoryFlagSet? set)
    {
        if (set is not null)
            known.Add(set);
        var options = new DropFlagOptions { FlagSet = set };
        foreach (var group in set?.GroupKeys ?? [])
        {
            options.Groups.Add(group.Group);
            options.Keys.Add(group.Group, [.. group.Flags]);
        }
        return options;
    }

    private void Merge(string group, List<string> keys)
    {
        if (!_cacheAllKeys.TryGetValue(group, out var known))
            _cacheAllKeys[group] = known = [];
        known.AddRange(keys.Except(known));
    }
}
