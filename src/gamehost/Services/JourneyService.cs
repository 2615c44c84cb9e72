using RV58.Roguelike;

namespace GameHost.Services;

/// <summary>Journeys: what they cost, what is kept between their rounds, and what they bring in the end.</summary>
[KXService("GameHost")]
public sealed class JourneyService : PlayerService
{
    private const string DailyMoney = "RoguelikeDailyMoney";

    [KXSMethod]
    public bool UnlockRecord(string key)
    {
        if (ConfigTable.Get<RecordBean>(key) is not { } record || Data.RoguelikeData.UnlockRecord.Contains(key) || !HasCome(record.condition)
            || !Data.TryPay(Purse.KeyPiece, record.needkeypiece))
            return false;
        Data.RoguelikeData.UnlockRecord.Add(key);
        return true;
    }

    [KXSMethod]
    public void SaveRoguelikeRuntimeData(string key, string rogueLikeData)
    {
        var journeys = Data.RoguelikeData;
        if (!journeys.UnlockRecord.Contains(key) || journeys.CurrentRecordKey is { Length: > 0 } other && other != key
            || string.IsNullOrEmpty(rogueLikeData))
            return;
        journeys.CurrentRecordKey = key;
        Data.RogueLikeRuntimeJson[key] = rogueLikeData;
    }

    [KXSMethod]
    public void ClearRoguelikeRuntimeData(string key)
    {
        Data.RogueLikeRuntimeJson.Remove(key);
        if (Data.RoguelikeData.CurrentRecordKey == key)
            Data.RoguelikeData.CurrentRecordKey = "";
    }

    [KXSMethod]
    public List<BonusDTO> RoguelikeFinish(string key, int round, int score, int finishType)
    {
        if (ConfigTable.Get<RecordBean>(key) is not { } record || !Data.RogueLikeRuntimeJson.ContainsKey(key))
            return [];
        // Who wins has come past the last one.
        round = Math.Min(round, record.roundInfos?.Length ?? 0);
        var won = finishType == RoguelikeFinishType.Win;
        var earned = round * KeyValuesBean.GetInt("rogue_round") + score * KeyValuesBean.GetInt("rogue_score") + (won ? KeyValuesBean.GetInt("rogue_win") : 0);
        earned = Math.Max(0, Math.Min(earned, KeyValuesBean.GetInt("rogue_daily") - Data.GetDailyFlag(DailyMoney)));
        Data.AddDailyFlag(DailyMoney, earned);
        var rewards = earned > 0 ? $"currency:{Purse.JourneyMoney}#{earned}" : "";
        foreach (var achievement in record.achievements ?? [])
            if (Reached(achievement.condition, round, score, won) && !Data.RoguelikeData.Achievement.ContainsKey($"{key}_{achievement.id}"))
            {
                Data.RoguelikeData.Achievement[$"{key}_{achievement.id}"] = "1";
                rewards += "\n" + achievement.bonus;
            }
        Data.OpenEarnedFarms();
        Count("rogue_treasure", FakeRoguelikeRuntimeData.LoadFromData(key, Data)?.Treasures.Count ?? 0);
        ClearRoguelikeRuntimeData(key);
        Count("rogue_round", round);
        Count("rogue_win", won ? 1 : 0);
        return Grants.Give(Data, rewards);
    }

    /// <param name="floor">"3-2": the second floor of area 3. Nothing asks for nothing.</param>
    private bool HasCome(string? floor) =>
        string.IsNullOrEmpty(floor) || InfiniteAreaBean.GetFloor(floor) is { } row && int.Parse(row.Id!, CultureInfo.InvariantCulture) < Data.CurrentInfiniteTowerFloorId;

    private static bool Reached(string? condition, int round, int score, bool won) => (condition ?? "").Split('#') switch
    {
        ["round", var least] => round >= int.Parse(least, CultureInfo.InvariantCulture),
        ["score", var least] => score >= int.Parse(least, CultureInfo.InvariantCulture),
        ["win", _] => won,
        _ => false,
    };
}
