using KXFrameWork.ConfigTable;

namespace KXFrameWork.Common;

/// <summary>What calls carry and no type tells: the serializer's warm-up takes it, too.</summary>
public sealed class ExtraObjectsToWarmupPBDefault : SingletonI<ExtraObjectsToWarmupPBDefault, IExtraObjectsToWarmUpPBDefault>, IExtraObjectsToWarmUpPBDefault
{
    public object[] Objects =>
    [
        new Dictionary<int, string> { [1] = "111" },
        KeyValuePair.Create(1, "111"),
        new List<ServerNode>(),
        KXCTCAbstract.CompressMode.LZMA_TDES_RAW,
        new Dictionary<int, RankUser> { [1] = new() },
        new List<DailyTaskNode> { new() },
    ];
}
