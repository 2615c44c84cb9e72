namespace RV58.Server.Shared;

/// <summary>A level whose reward was fetched.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class LevelUpgradeRecord
{
    public int Id { get; set; }
    public int Uid { get; set; }
    public int Level { get; set; }
    public string? Bonus { get; set; }
    public DateTime CreateAt { get; set; }
    public DateTime UpdateAt { get; set; }
}
