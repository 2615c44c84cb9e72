/*
 * Gives developers direct control over a player's data and over the host's matches, user type and
 * ladder. Nearly all of it goes through Change, which runs the given action only if ForDevelopers
 * is set and tells whether it did; a few methods test the flag themselves. The second form of
 * Change also reads a value after the action, so numeric answers show the new state, and 0 may
 * mean a refusal.
 */
using KXFrameWork.Scut.RPC;

namespace GameHost.Services;

/// <summary>Changes players at will, on hosts that were started for developers. Others refuse.</summary>
[KXService("GameHost")]
public sealed class DeveloperService : PlayerService
{
    /// <summary>Ranked matches that begin from now on.</summary>
    [KXSMethod]
    public void HurryMatches(int speed)
    {
        // Zero and negative speeds are ignored, and the current speed stays.
        if (ForDevelopers && speed > 0)
            Host.Matches.Speed = speed;
    }

    /// <summary>Whoever logs in from now on.</summary>
    [KXSMethod]
    public void CountAs(RealNameUserType type)
    {
        if (ForDevelopers)
            Host.UserType = type;
    }

    /// <summary>As if the machine with the rooms had been switched off.</summary>
    [KXSMethod]
    public void LoseRooms()
    {
        if (ForDevelopers)
            Host.Matches.Dispose();
    }

    /// <summary>
    /// A negative count takes away, but Gain stops at 0. The answer is what the player then has.
    /// </summary>
    [KXSMethod]
    public int AddItemForTest(string itemKey, int count) => Change(() => Data.Gain(itemKey, count), () => Data.Have(itemKey));

    [KXSMethod]
    public CommonMsgDTO GetMoneyForTest(int money) =>
        Change(() => Data.Gain(Purse.Money, money)) ? CommonMsgDTO.SuccessMsg("") : CommonMsgDTO.FailMsg("");

    /// <summary>
    /// Puts the guide back to its first values; 1 means done and 0 refused.
    /// </summary>
    [KXSMethod]
    public int ClearGuideInfo() => Change(() => (Data.GuideId, Data.GuideStatus) = ("1", 0), () => 1);

    [KXSMethod]
    public int AchievementAccum(string key, int count) => Change(() => Count(key, count), () => Data.AchievementCounter.ValueOr(key, 0));

    /// <summary>
    /// Sets the counter outright, so it can also go down, unlike Count in Progress, which only
    /// adds.
    /// </summary>
    [KXSMethod]
    public int AchievementSet(string key, int count) => Change(() => Data.AchievementCounter[key] = count, () => Data.AchievementCounter.ValueOr(key, 0));

    /// <summary>
    /// The card must exist and the count be positive before anything is changed.
    /// </summary>
    [KXSMethod]
    public CommonRetCode AddCardForTest(string cardKey, int count, int costMoney) =>
        Gamecard.GetCard(cardKey) is not null && count > 0 && Change(() => Cards.Add(Data, cardKey, count)) ? CommonRetCode.Success : CommonRetCode.Fail;

    /// <summary>
    /// Written as a reward text, so the pieces come about the same way as in any other reward. Set,
    /// count and star are divided by #.
    /// </summary>
    [KXSMethod]
    public CommonStrListMsgDTO AddEquipmentForTest(string taozhuangId, int count, int star) => Give($"taozhuang:{taozhuangId}#{count}#{star}");

    [KXSMethod]
    public CommonStrListMsgDTO AddSynchroOrbForTest(string type, int count, int star) => Give($"synchroorb:{type}#{count}#{star}");

    [KXSMethod]
    public bool AddGold(int add) => Change(() => Data.Gain(Purse.Gold, add));

    [KXSMethod]
    public void AddKeyShard(int count) => Change(() => Data.Gain(Purse.KeyPiece, count));

    [KXSMethod]
    public void AddKeyPiece(int count) => Change(() => Data.Gain(Purse.KeyPiece, count));

    [KXSMethod]
    public void AddLeitaiTicket(int count) => Change(() => Data.Gain(Purse.LeitaiTicket, count));

    [KXSMethod]
    public void AddChallengeTicket(int count) => Change(() => Data.Gain(Purse.ChallengeTicket, count));

    [KXSMethod]
    public bool TestAddMoney() => Change(() => Data.Gain(Purse.Money, 10_000));

    /// <summary>
    /// Pieces for which CanOperate is false stay, so the answer, the number left, needn't be 0.
    /// </summary>
    [KXSMethod]
    public int CleanEquipmentsForTest() => Change(() => Data.Equipments.RemoveAll(piece => piece.CanOperate), () => Data.Equipments.Count);

    [KXSMethod]
    public void SetDataToHighVIP() => Change(() => Grow(level: 40, cards: 15));

    [KXSMethod]
    public void SetDataToMiddleVIP() => Change(() => Grow(level: 20, cards: 10));

    /// <summary>
    /// Levels outside 1 to 15 are moved to the nearer end.
    /// </summary>
    [KXSMethod]
    public void SetGamecardLevel(int level) => Change(() => SetCards(Math.Clamp(level, 1, 15)));

    [KXSMethod]
    public void SetPlayerLevel(int level) => Change(() => SetLevel(level));

    /// <summary>
    /// Except is evaluated lazily and reads the very list that AddRange extends, so ToList must
    /// finish the reading first. Fields already unlocked aren't added twice.
    /// </summary>
    [KXSMethod]
    public int UnlockAllFarmBossTest() => Change(
        () => Data.UnLockedFarmBoss.AddRange(ConfigTable.GetAll<FarmFieldBean>().Select(field => field.id!).Except(Data.UnLockedFarmBoss).ToList()),
        () => Data.UnLockedFarmBoss.Count);

    [KXSMethod]
    public int UnlockAllInfiniteTowerForTest() => Change(() =>
    {
        // The ids are text and are parsed to compare them as numbers; as text, "9" would come
        // after "10". The player is then put on the highest floor of that area, which still counts
        // as not passed.
        var last = ConfigTable.GetAll<InfiniteAreaBean>().MaxBy(area => int.Parse(area.Id!, CultureInfo.InvariantCulture))!;
        (Data.InfiniteAreaIndex, Data.InfiniteFloorIndex) = (int.Parse(last.Id!, CultureInfo.InvariantCulture), last.Floors!.Max(floor => floor.AreaIndex));
    }, () => Data.InfiniteAreaIndex);

    [KXSMethod]
    public CommonMsgDTO AddDailyTaskProgress(string id, int progress)
    {
        if (Host.Content.DailyTasks.Find(task => task.Id == id) is not { } task)
            return CommonMsgDTO.FailMsg("");
        // Adds to the flag that the task's condition names, so the task can become complete by the
        // usual check.
        return Change(() => Data.AddDailyFlag(task.GetConditionKey(out _), progress)) ? CommonMsgDTO.SuccessMsg("") : CommonMsgDTO.FailMsg("");
    }

    [KXSMethod]
    public void FlagNewDay() => Change(() => Calendar.BeginDay(Data));

    /// <summary>
    /// Empties the hour flags only; the day's are left alone.
    /// </summary>
    [KXSMethod]
    public void FlagNewHour() => Change(() => Calendar.Empty(Data.HourFlags));

    [KXSMethod]
    public void ClearRoguelikeAll() => Change(() =>
    {
        foreach (var (key, _) in Data.RogueLikeRuntimeJson.GetItems())
            Data.RogueLikeRuntimeJson.Remove(key);
        // The runs are gone, so the key of the current one must not go on pointing at one of them.
        Data.RoguelikeData.CurrentRecordKey = "";
    });

    [KXSMethod]
    public void ResetAllLeitaiInfo() => Change(() => Ladder.Clear(Host));

    [KXSMethod, KXNoAuth]
    public void ResetAllLeitaiInfoNoAuth() => Change(() => Ladder.Clear(Host));

    /// <summary>
    /// At most 100 repeats, and a negative count gives an empty text.
    /// </summary>
    [KXSMethod]
    public string DemoMW(string msg, int count) => ForDevelopers ? string.Concat(Enumerable.Repeat(msg, Math.Clamp(count, 0, 100))) : "";

    [KXSMethod]
    public string DemoMW2(string msg, int count) => DemoMW(msg, count);

    [KXSMethod]
    public string MWDevTest_Echo_NeedAuth(string msg) => msg;

    [KXSMethod]
    public async Task<Boxed<int, int>> MWDevTest_LongCall_NeedAuth(string memo, int seq, int ms)
    {
        // The wait is limited to a minute. Without the flag the answer comes at once, and in both
        // cases it returns the ms that was asked for.
        if (ForDevelopers)
            await Task.Delay(Math.Clamp(ms, 0, 60_000));
        return new(seq, ms);
    }

    /// <summary>
    /// Shared by the equipment and orb methods. The action stores its result in a local list, so a
    /// refusal and a reward that gave nothing both end in the same failure.
    /// </summary>
    private CommonStrListMsgDTO Give(string reward)
    {
        List<BonusDTO> given = [];
        if (!Change(() => given = Grants.Give(Data, reward)) || given.Count == 0)
            return CommonStrListMsgDTO.FailMsg("");
        var answer = CommonStrListMsgDTO.SuccessMsg(Grants.Tell(given));
        // One entry for each bonus, in the same order; a bonus without a UUID leaves an empty
        // text, so positions still match.
        answer.Rst = [.. given.Select(bonus => bonus.UUID ?? "")];
        return answer;
    }

    /// <summary>
    /// The cards are added before SetCards, so that those new to the player get the level too.
    /// </summary>
    private void Grow(int level, int cards)
    {
        SetLevel(level);
        foreach (var card in Commons.GetAllCards())
            Cards.Add(Data, card, 50);
        SetCards(cards);
        Data.Gain(Purse.Money, 1_000_000);
        Data.Gain(Purse.Gold, 100_000);
    }

    private void SetCards(int level)
    {
        foreach (var hero in Data.Heroes)
            hero.Level = level;
        foreach (var skill in Data.Skills)
            skill.Level = level;
    }

    /// <summary>
    /// Level and experience change together, because experience is a running total that has to fit
    /// the level. A level without a row changes neither.
    /// </summary>
    private void SetLevel(int level)
    {
        if (PlayerUpgrade.GetByLevel(level) is { } row)
            (Data.Level, Data.Exp) = (level, row.totalExp);
    }

    /// <summary>
    /// Returns whether the action ran, not whether it changed anything.
    /// </summary>
    private static bool Change(Action change)
    {
        if (ForDevelopers)
            change();
        return ForDevelopers;
    }

    /// <returns>What the player has afterwards, or 0 from a host that refuses.</returns>
    private static int Change(Action change, Func<int> have) => Change(change) ? have() : 0;
}
