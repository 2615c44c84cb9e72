namespace GameHost.Services;

/// <summary>Money, chests, and the rewards of the guided tour.</summary>
[KXService("GameHost")]
public sealed class FinancialService : PlayerService
{
    private const int MostChests = 4;

    [KXSMethod]
    public int QueryGold() => Data.Gold;

    [KXSMethod]
    public CommonMsgDTO BuyMoney(int costGold)
    {
        if (costGold != KeyValuesBean.GetInt("buy_money_gold") || !Data.TryPay(Purse.Gold, costGold))
            return CommonMsgDTO.FailMsg("元宝不足");
        var money = KeyValuesBean.GetInt("buy_money_get");
        Data.Gain(Purse.Money, money);
        return CommonMsgDTO.SuccessMsg($"{Purse.Money}×{money}");
    }

    /// <summary>The share of a ranked match, which the client names: once a match.</summary>
    [KXSMethod]
    public int GainDailyMoney(int money)
    {
        if (money <= 0 || Data.GetDailyFlag(RankedResult.UnpaidMatch) <= 0)
            return 0;
        Data.AddDailyFlag(RankedResult.UnpaidMatch, -1);
        Data.DailyGainMoney += money;
        Data.Gain(Purse.Money, money);
        return money;
    }

    /// <summary>Begins to open a chest that the player has.</summary>
    [KXSMethod]
    public int GetTimeBox(string itemKey)
    {
        if (Item.GetItem(itemKey) is not { quality: >= 1 and <= 3 } chest || (ItemType)chest.type != ItemType.Chest || Data.TimeBoxList.Count >= MostChests
            || !Data.TryPay(itemKey, 1))
            return 0;
        var hours = chest.quality switch { 1 => 1, 2 => 4, _ => 12 };
        Data.TimeBoxList.Add(new(Data.Domain, chest) { CanOpenTime = Host.Now.AddHours(hours) });
        return 1;
    }

    [KXSMethod]
    public CommonStrListMsgDTO OpenTimeBox(OpenTimeBoxDTO dto)
    {
        if (Data.TimeBoxList.FirstOrDefault(box => box.Key == dto.BoxKey) is not { } chest)
            return CommonStrListMsgDTO.FailMsg("没有这只箱子");
        if (chest.CanOpenTime > Host.Now && !(dto.UseMoney && Data.TryPay(Purse.Gold, chest.GetOpenGold())))
            return CommonStrListMsgDTO.FailMsg(dto.UseMoney ? "元宝不足" : "还没到时候");
        var given = Grants.Give(Data, Host.Content.Chest(chest.Rare));
        Data.TimeBoxList.Remove(chest);
        var answer = CommonStrListMsgDTO.SuccessMsg(Grants.Tell(given));
        answer.Rst = [.. given.Select(bonus => bonus.ToString())];
        return answer;
    }

    /// <summary>From a step that was told to one that is under way, and to one that is done.</summary>
    [KXSMethod]
    public int AcceptGuide()
    {
        if (GuideBean.Get(Data.GuideId) is not { } step)
            return Data.GuideStatus;
        if (Data.GuideStatus == 0)
            Data.GuideStatus = 1;
        if (Data.GuideStatus == 1 && Data.CurrentInfiniteTowerFloorId >= step.triggerInfinityTowerId)
            Data.GuideStatus = 2;
        return Data.GuideStatus;
    }

    [KXSMethod]
    public CommonStrListMsgDTO FinishAndGetGuideBonus(string guideId)
    {
        if (guideId != Data.GuideId || Data.GuideStatus != 2 || GuideBean.Get(guideId) is not { } step)
            return CommonStrListMsgDTO.FailMsg("还没有完成");
        var given = Grants.Give(Data, step.bonus);
        Data.GuideId = (int.Parse(guideId, CultureInfo.InvariantCulture) + 1).ToString(CultureInfo.InvariantCulture);
        Data.GuideStatus = 0;
        var answer = CommonStrListMsgDTO.SuccessMsg(Grants.Tell(given));
        answer.Rst = [.. given.Select(bonus => bonus.ToString())];
        return answer;
    }
}
