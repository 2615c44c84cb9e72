/*
 * Stores a player's standing: score, wins, losses, streaks, last match and status. The members are
 * plain values that don't update each other, so whoever records a result has to change the
 * counters, the streaks and their highest values together. The two static classes number the
 * states of a player and of a match.
 */
using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;

namespace RV58.Server.Shared;

/// <summary>Where a player stands in ranked matches.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankUser : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    /// <summary>
    /// The player's number, by which he is looked up; Id only numbers the row.
    /// </summary>
    [Index]
    public int UID { get; set; }

    [Index, MaxLength(100)]
    public string? Name { get; set; }

    [Index, MaxLength(255)]
    public string? Avata { get; set; }

    /// <summary>
    /// Isn't derived from Score here; Rank.GetLevelByRankScore does that sum.
    /// </summary>
    [ColumnDefault(0)]
    public int Level { get; set; }

    [Index, ColumnDefault(0)]
    public int Score { get; set; }

    /// <summary>
    /// Setting a higher Score doesn't raise this; it has to be written as well.
    /// </summary>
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

    /// <summary>
    /// Nullable, so a player without a match needs no made-up date.
    /// </summary>
    public DateTime? LastRankAt { get; set; }
    public DateTime? StatusUpdateAt { get; set; }

    /// <summary>
    /// The default of 0 equals RankUserStatus.NOT_IN_RANK, so a new row starts outside of a match.
    /// </summary>
    [Index, ColumnDefault(0)]
    public int Status { get; set; }

    [ColumnDefault(IStoredRecord.Now)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now)]
    public DateTime UpdateAt { get; set; }
}

/// <summary>
/// Describes a player, while RankStatus describes a match. Both are ints that begin at 0, so the
/// compiler won't notice when they are mixed up.
/// </summary>
public static class RankUserStatus
{
    public const int NOT_IN_RANK = 0;
    public const int CLIENT_READY = 1;
    public const int WAITING = 2;
    public const int RANKING = 3;
}

public static class RankStatus
{
    public const int BANPICK = 0;
    public const int WAIT_FOR_SUBMIT = 1;
    public const int WAIT_FOR_COMPUTE = 2;
    public const int COMPUTING = 3;
    /// <summary>
    /// The last of the regular states; the numbers from 100 on are kept apart from them.
    /// </summary>
    public const int FINISHED = 4;
    public const int TIMEOUT = 100;
    public const int COMPUTE_FAILED = 101;
    public const int INTERNAL_ERROR = 102;
    public const int SUBMIT_TIMEOUT = 103;
    public const int COMPUTE_TIMEOUT = 104;
    public const int ONE_GIVEUP = 105;
    public const int JOINROOM_TIMEOUT = 106;
    public const int BP_TIMEOUT_CONNECT = 107;
    public const int SUBMIT_TIMEOUT_CONNECT = 108;
}
