namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BattleReplay
{
    public int Id { get; set; }
    public int RoomId { get; set; }
    public string? RoomLogicPk { get; set; }
    public int UID_A { get; set; }
    public string? NameA { get; set; }
    public int UID_B { get; set; }
    public string? NameB { get; set; }
    public int Winner { get; set; }
    public string? RoomName { get; set; }
    public string? BinPath { get; set; }
    public string? YamlPath { get; set; }
    public DateTime CreateAt { get; set; }
    public DateTime UpdateAt { get; set; }
}
