using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;

namespace RV58.Server.Shared;

/// <summary>How many of an item were bought in one period.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
[Index(nameof(Uid), nameof(ShopName), nameof(ItemPK), nameof(Tag))]
public class ShopHistory : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index]
    public int Uid { get; set; }

    [Index, MaxLength(255)]
    public string? ShopName { get; set; }

    [Index, MaxLength(255)]
    public string? ItemPK { get; set; }

    [Index, MaxLength(255)]
    public string? Tag { get; set; }

    [Index, ColumnDefault(0)]
    public int Count { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }
}
