namespace GameHost.Services;

/// <summary>The arena: a ladder of teams, most of them of people who are always there.</summary>
[KXService("GameHost")]
public sealed class LeitaiService : PlayerService
{
    private const int Above = 10;

    [KXSMethod]
    public LeitaiInfo GetOrCreateLeitaiInfo()
    {
        var ladder = Ladder.Of(Host);
        return ladder.Find(Uid) ?? ladder.Enter(Uid, Data);
    }

    /// <summary>By their places: the player, and those he can challenge.</summary>
    [KXSMethod]
    public Dictionary<int, LeitaiInfo> GetLeitaiInfoList()
    {
        var ladder = Ladder.Of(Host);
        var me = ladder.Find(Uid) ?? ladder.Enter(Uid, Data);
        return ladder.Places.Where(entry => entry == me || IsInReach(entry, me)).ToDictionary(entry => entry.Rank);
    }

    [KXSMethod]
    public LeitaiRetCode UpdateLeitaiTeamInfo()
    {
        var ladder = Ladder.Of(Host);
        if (ladder.Find(Uid) is not { } me)
            return LeitaiRetCode.MyInfoNull;
        if (!Cards.IsFull(Data, Data.SelectedTeamIndex))
            return LeitaiRetCode.NoLeitaiInfo;
        Ladder.Describe(me, Data);
        ladder.Keep(me);
        return LeitaiRetCode.OK;
    }

    /// <summary>After a won fight. Nobody as rival means that it was only for practice.</summary>
    [KXSMethod]
    public LeitaiRetCode UseLeitaiTicket(int heUid)
    {
        var ladder = Ladder.Of(Host);
        if (ladder.Find(Uid) is not { } me)
            return LeitaiRetCode.MyInfoNull;
        var rival = heUid == -1 ? null : ladder.Find(heUid);
        if (heUid != -1 && (rival is null || !IsInReach(rival, me)))
            return LeitaiRetCode.HeInfoNull;
        if (!Data.TryPay(Purse.LeitaiTicket, 1))
            return LeitaiRetCode.NoTicket;
        Grants.Give(Data, KeyValuesBean.GetString("win_leitai"));
        Data.Gain(Purse.KeyPiece, 1);
        Data.AddDailyFlag(DailyTaskNode.WIN_LEITAI, 1);
        Count("win_leitai");
        if (rival is not null)
        {
            (me.Rank, rival.Rank) = (rival.Rank, me.Rank);
            ladder.Keep(me);
            ladder.Keep(rival);
            Data.AchievementCounter["leitai_tier"] = Math.Max(Data.AchievementCounter.ValueOr("leitai_tier", 0),
                KeyValuesBean.GetList("leitai_tiers").Count(tier => me.Rank < int.Parse(tier, CultureInfo.InvariantCulture)));
        }
        return LeitaiRetCode.OK;
    }

    private static bool IsInReach(LeitaiInfo rival, LeitaiInfo me) => rival.Rank < me.Rank && rival.Rank >= me.Rank - Above;
}
