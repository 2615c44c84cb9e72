using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;

namespace RV58.Server.Shared;

/// <summary>Where a player stands in ranked matches.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankUser : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index]
    public int UID { get; set; }

    [Index, MaxLength(100)]
    public string? Name { get; set; }

    [Index, MaxLength(255)]
    public string? Avata { get; set; }

    [ColumnDefault(0)]
    public int Level { get; set; }

    [Index, ColumnDefault(0)]
    public int Score { get; set; }

    [Index, ColumnDefault(0)]
    public int HighestScore { get; set; }

    [ColumnDefault(0)]
    public int Win { get; set; }

    [ColumnDefault(0)]
    public int Lose { get; set; }

    [ColumnDefault(0)]
    public int Draw { get; set; }

    [ColumnDefault(0)]
    public int RealWin { get; set; }

    [ColumnDefault(0)]
    public int RealLose { get; set; }

    [ColumnDefault(0)]
    public int WinStreak { get; set; }

    [ColumnDefault(0)]
    public int MaxWinStreak { get; set; }

    [ColumnDefault(0)]
    public int LoseStreak { get; set; }

    [ColumnDefault(0)]
    public int MaxLoseStreak { get; set; }

    [Index, ColumnDefault(0)]
    public int LastRankId { get; set; }

    public DateTime? LastRankAt { get; set; }
    public DateTime? StatusUpdateAt { get; set; }

    [Index, ColumnDefault(0)]
    public int Status { get; set; }

    [ColumnDefault(IStoredRecord.Now)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now)]
    public DateTime UpdateAt { get; set; }
}
