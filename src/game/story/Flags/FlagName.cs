namespace Scripts.GameMap.EventsGraph;

/// <summary>Names a flag: in the set of the whole story, of a chapter or of a scene.</summary>
public abstract class FlagName
{
    /// <summary>"Global", "Chapter" or "Scene".</summary>
    [NamedIn("Story.dll")] public string m_SetType = "";
    [NamedIn("*/StoryFlagSet/*", "Group")] public string m_Group = "";
    [NamedIn("*/StoryFlagSet/*", "Flags")] public string m_StoryFLag = "";

    // What authors can choose from.

    [NotAuthored] public List<string> Groups = [];
    [NotAuthored] public List<string> StoryFlags = [];

    /// <summary>The three sets, as authors see them.</summary>
    public static IReadOnlyDictionary<string, string> TypeOption { get; } =
        new Dictionary<string, string> { ["全局"] = "Global", ["章节"] = "Chapter", ["场景"] = "Scene" };

    /// <summary>The set that this flag is in now.</summary>
    protected StoryFlagSet Set => FlagOption.Cached.GetValueOrDefault(m_SetType)?.FlagSet
        ?? throw new InvalidOperationException("开关集" + m_SetType + "为空！");

    /// <summary>Under which its value is kept.</summary>
    public string TheFinalFlag() => m_SetType switch
    {
        "Global" => $"全局_{m_Group}_{m_StoryFLag}",
        "Chapter" => $"{(GameChapterConfig.Instance.currentChapter as Asset)?.Name}_{m_Group}_{m_StoryFLag}",
        "Scene" => $"{World.Current.Scenes.Active.Name}_{m_Group}_{m_StoryFLag}",
        _ => "",
    };

    /// <summary>An author chose another set.</summary>
    public void OnTypeChanged()
    {
        FlagOption.RefreshCache();
        Groups = FlagOption.Cached.GetValueOrDefault(m_SetType)?.Groups ?? [];
        if (string.IsNullOrEmpty(m_SetType) || !Groups.Contains(m_Group))
            (m_Group, m_StoryFLag) = ("", "");
        StoryFlags = [];
    }

    /// <summary>An author chose another group.</summary>
    public void OnGroupChanged()
    {
        FlagOption.RefreshCache();
        StoryFlags = FlagOption.Cached.GetValueOrDefault(m_SetType)?.Keys.GetValueOrDefault(m_Group) ?? [];
        if (!StoryFlags.Contains(m_StoryFLag))
            m_StoryFLag = "";
    }

    /// <summary>Holds for the flag as it stands now.</summary>
    protected bool Judge(FlagJudgeType type, int value)
    {
        var has = Set.ContainFlag(TheFinalFlag(), out var now);
        return type switch
        {
            FlagJudgeType.CONTAINS => has,
            FlagJudgeType.NOT_CONTAINS => !has,
            FlagJudgeType.GREATER_EQUAL => has && now >= value,
            FlagJudgeType.LESS_EQUAL => has && now <= value,
            FlagJudgeType.EQUAL => has && now == value,
            FlagJudgeType.GREATER => has && now > value,
            FlagJudgeType.LESS => has && now < value,
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
    }

    protected void Operate(FLagOPType type, int value)
    {
        var key = TheFinalFlag();
        switch (type)
        {
            case FLagOPType.ADD_FLAG: Set.SetValue(key, 0); break;
            case FLagOPType.INCREMENT: Set.Increment(key, value); break;
            case FLagOPType.DECREMENT: Set.Decrement(key, value); break;
            case FLagOPType.SET_FLAG: Set.SetValue(key, value); break;
            default: throw new ArgumentOutOfRangeException(nameof(type));
        }
    }
}
