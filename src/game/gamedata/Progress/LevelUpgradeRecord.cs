/*
 * Stores one row for a level reward that a player fetched: who he is, which level it was and what
 * he got.
 */
using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;

namespace RV58.Server.Shared;

/// <summary>A level whose reward was fetched.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class LevelUpgradeRecord : IStoredRecord
{
    /// <summary>
    /// The database gives the number when the row is inserted.
    /// </summary>
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    public int Uid { get; set; }
    public int Level { get; set; }
    public string? Bonus { get; set; }

    [Index, Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [Index, Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }
}
