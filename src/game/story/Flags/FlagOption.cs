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
