/*
 * Keeps one mail to a player as a database row and also as a protobuf message, so a property added
 * or renamed here can change both the table and the tags.
 */
using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;

namespace RV58.Server.Shared;

/// <summary>
/// Both indexes start with Uid, DeleteFlag and ExpireAt; they differ only in the last column,
/// delivery or reading.
/// </summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
[Index(nameof(Uid), nameof(DeleteFlag), nameof(ExpireAt), nameof(DeliveryFlag))]
[Index(nameof(Uid), nameof(DeleteFlag), nameof(ExpireAt), nameof(ReadFlag))]
public class Email : IStoredRecord
{
    /// <summary>
    /// The database gives the number on insert.
    /// </summary>
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index, MaxLength(255)]
    public string? Title { get; set; }

    [MaxLength(10000)]
    public string? Content { get; set; }

    [MaxLength(1000)]
    public string? Bonus { get; set; }

    [ColumnDefault(0)]
    public int Uid { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }

    /// <summary>
    /// Nullable, so a mail can have no expiry; comparisons in queries have to allow for null.
    /// </summary>
    [Column(TypeName = IStoredRecord.Time)]
    public DateTime? ExpireAt { get; set; }

    [Column(TypeName = IStoredRecord.Time)]
    public DateTime? DeliverAt { get; set; }

    /// <summary>
    /// The flags are ints, not bools, and default to 0 in the table.
    /// </summary>
    [ColumnDefault(0)]
    public int ReadFlag { get; set; }

    [ColumnDefault(0)]
    public int DeleteFlag { get; set; }

    [ColumnDefault(0)]
    public int DeliveryFlag { get; set; }
}
