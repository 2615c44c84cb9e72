namespace GameHost.Services;

/// <summary>The main road, its pool of money, and the places that it opens.</summary>
[KXService("GameHost")]
public sealed class TowerService : PlayerService
{
    /// <summary>What is in the pool. Every call of the player settles it first.</summary>
    [KXSMethod]
    public int CalcIdleMoney() => Data.InfiniteIdleMoney;

    [KXSMethod]
    public int GatherIdleMoney()
    {
        var money = Data.InfiniteIdleMoney;
        if (money == 0)
            return 0;
        Data.InfiniteIdleMoney = 0;
        Data.Gain(Purse.Money, money);
        Data.AddDailyFlag(DailyTaskNode.GATHER_MONEY, 1);
        Count("gather_money");
        return money;
    }

    [KXSMethod]
    public BonusMsgDTO WinInfiniteFloor()
    {
        if (MainRoad.Next(Data) is not { } floor)
            return BonusMsgDTO.FailMsg("前面没有路了");
        var given = MainRoad.Pass(Data, floor, Grants);
        if (floor.IsBossModel())
            Count("win_area_boss");
        Count("win_floor");
        return BonusMsgDTO.SuccessMsg(Grants.Tell(given), given);
    }

    /// <returns>1, or why not: -1 when no floor has shown it yet, -2 when key pieces are missing.</returns>
    [KXSMethod]
    public int UnLockFarmBoss(string bossKey, bool needKeyShard)
    {
        if (FarmFieldBean.Get(bossKey) is not { } field || !Data.IsFarmFound(bossKey))
            return -1;
        if (Data.UnLockedFarmBoss.Contains(bossKey))
            return 1;
        if (!Data.TryPay(Purse.KeyPiece, field.unlockKeyPieces))
            return -2;
        Data.UnLockedFarmBoss.Add(bossKey);
        return 1;
    }

    [KXSMethod]
    public BonusMsgDTO GetFarmBonus(string id)
    {
        if (FarmFieldBean.Get(id) is not { } field || !Data.IsFarmOpen(id))
            return BonusMsgDTO.FailMsg("这里还没有打开");
        if (!Data.TryPay(Purse.ChallengeTicket, field.ticketcount))
            return BonusMsgDTO.FailMsg("挑战券不足");
        var reward = field.bonus;
        if (!Data.FirstPassFarmBoss.Contains(id))
        {
            Data.FirstPassFarmBoss.Add(id);
            reward += "\n" + field.firstbonus;
            if (id.StartsWith("qiecuo_", StringComparison.Ordinal))
                Count("win_duel");
        }
        var given = Grants.Give(Data, reward);
        Data.AddDailyFlag(DailyTaskNode.WIN_BOSS, 1);
        Count("win_farm");
        return BonusMsgDTO.SuccessMsg(Grants.Tell(given), given);
    }
}
