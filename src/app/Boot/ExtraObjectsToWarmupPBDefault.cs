using Corvane.ResourceManager.Impl;
using KXFrameWork.ConfigTable;
using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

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
        // What the game host answers.
        default(CommonRetCode), default(LeitaiRetCode), default(RpgDomain), new Boxed<int, int>(), new SMsg_RealNameAuth(), new Dictionary<int, LeitaiInfo>(),
        new List<AchievementInfo>(), new List<BattleReplay>(), new List<Email>(), new List<FriendInfo>(), new List<LevelUpgradeRecord>(),
        new List<PlayerLevelUpgradeBonusNode>(), new List<RankUser>(), new List<RunningMatchRoomInfo>(), new List<SevenDaysCheckInNode>(),
        new List<ShopItem>(),
        // Battles, and the index of the content.
        new List<K7.CellInfo>(), new List<ResourceABPair>(),
    ];
}
