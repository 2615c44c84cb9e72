namespace RV58.Server.Shared;

/// <summary>Where a player stands in ranked matches.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankUser
{
    public int Id { get; set; }
    public int UID { get; set; }
    public string? Name { get; set; }
    public string? Avata { get; set; }
    public int Level { get; set; }
    public int Score { get; set; }
    public int HighestScore { get; set; }
    public int Win { get; set; }
    public int Lose { get; set; }
    public int Draw { get; set; }
    public int RealWin { get; set; }
    public int RealLose { get; set; }
    public int WinStreak { get; set; }
    public int MaxWinStreak { get; set; }
    public int LoseStreak { get; set; }
    public int MaxLoseStreak { get; set; }
    public int LastRankId { get; set; }
    public DateTime? LastRankAt { get; set; }
    public DateTime? StatusUpdateAt { get; set; }
    public int Status { get; set; }
    public DateTime CreateAt { get; set; }
    public DateTime UpdateAt { get; set; }
}
