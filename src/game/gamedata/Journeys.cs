using System.Globalization;
using RV58.Server.Shared;

namespace RV58.Roguelike;

/// <summary>
/// A journey as it stands. It is saved as JSON: names and order of the fields are those in saved games.
/// </summary>
public sealed class FakeRoguelikeRuntimeData
{
    public string? CurRecordKey;
    /// <summary>From 1 on.</summary>
    public int Round;
    public int CurMoney;
    /// <summary>May be more than <see cref="MaxHealth"/>.</summary>
    public int CurHealth;
    public int MaxHealth;
    public int InitialAngerDeltaValue;
    public int CandidateCardCountDeltaValue;
    public int RoleEnhancePoint;
    public int GameScore;

    public List<FakeRoguelikeEventInstance> ChooseHistory = [];
    public List<FakeRoguelikeEventInstance> StartEvents = [];
    public List<FakeRoguelikeEventInstance> MapEvents = [];
    public List<FakeRoguelikeEventInstance> LastMapEvents = [];
    public List<RoguelikeItemInstance> Items = [];
    public List<string> Treasures = [];

    /// <summary>What the player chose at the start: names of triggers, and their first arguments.</summary>
    public Dictionary<string, string> AllEntryKeyValues = [];
    public Dictionary<string, string> MergedEntryKeyValues = [];

    // Cards and their levels, what is left of the roles' health, and who stands in the team.
    public Dictionary<string, int> RoleCards = [];
    public Dictionary<string, int> RoleCardHp = [];
    public List<string> CurRoleCards = [];
    public Dictionary<string, int> SkillCards = [];
    public List<string> CurSkillCards = [];

    /// <summary>Joined by '|'.</summary>
    public Dictionary<string, string> RoleBattleTalent = [];
    public List<string> TeamBattleTalent = [];
    /// <summary>"name#value", each name once for a role.</summary>
    public Dictionary<string, List<string>> RoleCustomParameter = [];
    /// <inheritdoc cref="RoleCustomParameter"/>
    public List<string> TeamCustomParameter = [];

    public float shopDiscount = 1;
    public int roundMoneyAddMin;
    public int roundMoneyAddMax;
    public int rogueLikeHardLevel;
    public float roundRecoverRate;
    public float moneyBonus;

    /// <summary>An event whose fight is won, while the player has yet to choose what it brings.</summary>
    public string? WonEvent;

    /// <summary>Of the dice for all rounds.</summary>
    public int Seed;

    /// <summary>Goes on where the player left, or begins. Null when there is no such record.</summary>
    public static FakeRoguelikeRuntimeData? Init(string recordKey, GameData gameData) =>
        IsDataExist(recordKey, gameData) ? LoadFromData(recordKey, gameData) : InitFromConfig(recordKey, gameData);

    public static bool IsDataExist(string recordKey, GameData gameData) => gameData.RogueLikeRuntimeJson.ContainsKey(recordKey);

    public static string ReadFromFakeData(string recordKey, GameData gameData) => gameData.RogueLikeRuntimeJson.ValueOr(recordKey, "");

    /// <summary>A damaged save begins anew.</summary>
    public static FakeRoguelikeRuntimeData? LoadFromData(string recordKey, GameData gameData)
    {
        try
        {
            if (ReadFromFakeData(recordKey, gameData) is { Length: > 0 } saved && KXJsonFacade.FromJson<FakeRoguelikeRuntimeData>(saved) is { } run)
                return run;
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            KXUtils.LogError(e.Message);
        }
        KXUtils.LogError("存档损坏，重新开始");
        return InitFromConfig(recordKey, gameData);
    }

    /// <inheritdoc cref="Init"/>
    public static FakeRoguelikeRuntimeData? InitFromConfig(string recordKey, GameData gameData)
    {
        if (ConfigTable.Get<RecordBean>(recordKey) is not { } record)
        {
            KXUtils.LogError("record is null, key:" + recordKey);
            return null;
        }
        var health = (int)((PlayerUpgrade.GetSoulRateByLevel(gameData.Level) / 100 + 1) * int.Parse(record.defaulthp!, CultureInfo.InvariantCulture));
        return new() { CurRecordKey = recordKey, Round = 1, CurHealth = health, MaxHealth = health, Seed = Random.Shared.Next() };
    }
}

/// <summary>An event on the map of a journey.</summary>
public sealed class FakeRoguelikeEventInstance
{
    public string? CurEventKey;
    /// <summary>From 1 to 9.</summary>
    public int Pos;
    public int BeginRound;
    /// <summary>How many rounds it stays.</summary>
    public int ExistedRound;

    public FakeRoguelikeEventInstance() { }

    /// <param name="type">Isn't kept.</param>
    public FakeRoguelikeEventInstance(string curEventKey, int pos, int beginRound, int existedRound, int type) =>
        (CurEventKey, Pos, BeginRound, ExistedRound) = (curEventKey, pos, beginRound, existedRound);
}

/// <summary>A thing carried on a journey, at a level.</summary>
public sealed class RoguelikeItemInstance
{
    public string? Key;
    public int Level;
    public string? Desc;
    public TriggerDelegate[] Trigger = [];

    public RoguelikeItemInstance() { }

    public RoguelikeItemInstance(string key, int level, string desc, TriggerDelegate[] trigger) =>
        (Key, Level, Desc, Trigger) = (key, level, desc, trigger);

    public RoguelikeShopItemBean? GetBean() => Key is null ? null : ConfigTable.Get<RoguelikeShopItemBean>(Key);

    /// <summary>The card that it belongs to; empty when there is none.</summary>
    public string GetBindCard() => GetBean()?.bindCard ?? "";
}

/// <summary>How a journey ended, as the game host is told.</summary>
public static class RoguelikeFinishType
{
    public static readonly int Win = 1;
    public static readonly int Lose = 2;
    public static readonly int GiveUp = 3;
}
