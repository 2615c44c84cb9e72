namespace Scripts.GameMap.EventsGraph;

/// <summary>A flag that nodes ask and change.</summary>
public sealed class FlagOption : FlagName
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger(nameof(FlagOption));

    /// <summary>What can be done to a flag, as authors see it.</summary>
    public static IReadOnlyDictionary<string, FLagOPType> OperateOption { get; } = new Dictionary<string, FLagOPType>
    {
        ["添加"] = FLagOPType.ADD_FLAG, ["+="] = FLagOPType.INCREMENT, ["-="] = FLagOPType.DECREMENT, ["="] = FLagOPType.SET_FLAG,
    };

    /// <summary>The sets of the chapter and the scene that are played.</summary>
    internal static Dictionary<string, DropFlagOptions> Cached { get; private set; } = [];

    /// <summary>After each scene that is loaded, and before flags are read or changed.</summary>
    public static void RefreshCache()
    {
        Cached = GameChapterConfig.Instance.RefreshFlagsCache();
        foreach (var (type, options) in Cached)
        {
            if (options.FlagSet.IsGone())
                logger.Error("开关集" + type + "为空！");
        }
    }

    public new bool Judge(FlagJudgeType type, int value) => base.Judge(type, value);
    public bool Contains() => Judge(FlagJudgeType.CONTAINS, 0);
    public new void Operate(FLagOPType type, int value) => base.Operate(type, value);
    public void AddFlag() => Operate(FLagOPType.ADD_FLAG, 0);
}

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

/// <summary>A flag that is only named.</summary>
public sealed class FlagOptionNew : FlagName;

/// <summary>What can be asked of a flag. One that isn't there has no value, so only <see cref="NOT_CONTAINS"/> holds.</summary>
public enum FlagJudgeType
{
    CONTAINS = 0,
    NOT_CONTAINS = 1,
    GREATER_EQUAL = 2,
    LESS_EQUAL = 3,
    EQUAL = 4,
    GREATER = 5,
    LESS = 6,
}

/// <summary>What can be done to a flag.</summary>
public enum FLagOPType
{
    /// <summary>The flag is there, as 0.</summary>
    ADD_FLAG = 0,
    INCREMENT = 1,
    DECREMENT = 2,
    SET_FLAG = 3,
}

/// <summary>A set of flags, and what authors can choose from in it.</summary>
public sealed class DropFlagOptions
{
    public StoryFlagSet? FlagSet;
    public List<string> Groups = [];
    public Dictionary<string, List<string>> Keys = [];
}
