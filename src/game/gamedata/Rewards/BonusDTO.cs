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
    public static BonusDTO MakeMoneyBonus(int count) => MakeBonus(BonusType.Money, "", count, "");

    public override string ToString() => $"{Type},{ID},{Count.Text()}";
}
