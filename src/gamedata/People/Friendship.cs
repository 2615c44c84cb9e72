using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;

namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
[Index(nameof(UidB), nameof(UidA))]
[Index(nameof(UidA), nameof(UidB))]
public class Friendship : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index]
    public int UidA { get; set; }

    [Index]
    public int UidB { get; set; }

    [ColumnDefault(0)]
    public int Status { get; set; }

    [Index, ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }
}
