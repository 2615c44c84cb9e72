/*
 * Describes rewards on their way to a player: BonusDTO is a single one, BonusMsgDTO an answer with
 * a list of them, and the two enums tell their kind and their state. The static methods build both
 * messages with the members that belong together.
 */
namespace RV58.Server.Shared;

/// <summary>One thing that a player gets. A piece or an orb of his own has a UUID, too.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BonusDTO
{
    public BonusType Type { get; set; }
    public string? ID { get; set; }
    public string? UUID { get; set; }
    public int Count { get; set; }

    public static BonusDTO MakeBonus(BonusType type, string? id, int count, string? uuid) => new() { Type = type, ID = id, Count = count, UUID = uuid };
    /// <summary>
    /// Money needs only a count, so ID and UUID are empty strings, not null.
    /// </summary>
    public static BonusDTO MakeMoneyBonus(int count) => MakeBonus(BonusType.Money, "", count, "");

    /// <summary>
    /// A count of 50 gives Money,,50; the UUID isn't shown.
    /// </summary>
    public override string ToString() => $"{Type},{ID},{Count.Text()}";
}

/// <summary>What a reward is.</summary>
public enum BonusType
{
    /// <summary>
    /// Starts at 1, so a BonusDTO whose Type was never set matches none of these.
    /// </summary>
    Equip = 1,
    SynchroOrb = 2,
    Gold = 3,
    Money = 4,
    Card = 5,
    Item = 6,
    OtherCurrency = 7,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BonusMsgDTO
{
    public CommonRetCode RetCode { get; set; }
    public string Msg { get; set; } = "";
    public List<BonusDTO> Rst { get; set; } = [];

    public static BonusMsgDTO SuccessMsg(string msg, List<BonusDTO> bonusDTOs) => new() { RetCode = CommonRetCode.Success, Msg = msg, Rst = bonusDTOs };
    /// <summary>
    /// Rst keeps its empty list, so a reader can loop over it without a null check.
    /// </summary>
    public static BonusMsgDTO FailMsg(string msg) => new() { RetCode = CommonRetCode.Fail, Msg = msg };
}

public enum BonusStatus
{
    NotGet = 1,
    CanGet = 2,
    AlreadyGet = 3,
}
