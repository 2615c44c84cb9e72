using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;

namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BattleReplay : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index]
    public int RoomId { get; set; }

    [Index, MaxLength(100)]
    public string? RoomLogicPk { get; set; }

    [Index, ColumnDefault(0)]
    public int UID_A { get; set; }

    [MaxLength(100)]
    public string? NameA { get; set; }

    [Index, ColumnDefault(0)]
    public int UID_B { get; set; }

    [MaxLength(100)]
    public string? NameB { get; set; }

    [ColumnDefault(0)]
    public int Winner { get; set; }

    [MaxLength(100)]
    public string? RoomName { get; set; }

    [MaxLength(100)]
    public string? BinPath { get; set; }

    [MaxLength(100)]
    public string? YamlPath { get; set; }

    [Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }
}
