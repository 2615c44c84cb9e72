/*
 * Stores one ranked match: both players, their scores before and after, their picks and the
 * outcome. It also turns a score into a level and gives the path of each player's team. The paths
 * contain Id, which the database assigns, so the row has to be saved before they are asked for.
 */
using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;

namespace RV58.Server.Shared;

/// <summary>A ranked match.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class Rank : IStoredRecord
{
    private const int FirstScore = 1500;
    private const int HighestLevel = 15;

    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index]
    public int UidA { get; set; }

    [Index]
    public int UidB { get; set; }

    [ColumnDefault(0)]
    public int PreScoreA { get; set; }

    [ColumnDefault(0)]
    public int PreScoreB { get; set; }

    [ColumnDefault(0)]
    public int PostScoreA { get; set; }

    [ColumnDefault(0)]
    public int PostScoreB { get; set; }

    public int WinnerUid { get; set; }
    public int LoserUid { get; set; }
    public string? PickHeroesA { get; set; }
    public string? PickHeroesB { get; set; }
    public string? PickSkillsA { get; set; }
    public string? PickSkillsB { get; set; }
    public string? BattleReplayPath { get; set; }
    public int Winner { get; set; }

    [Index, ColumnDefault(IStoredRecord.Now)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now)]
    public DateTime UpdateAt { get; set; }

    public bool Contains(int uid) => uid == UidA || uid == UidB;

    /// <summary>
    /// Each 100 points from 1500 on are a level: 1500 to 1599 gives 1, 1600 gives 2 and 2900 gives
    /// 15. Lower scores stay at 1 and higher ones at 15.
    /// </summary>
    public static int GetLevelByRankScore(int score) => Math.Clamp((score - FirstScore) / 100 + 1, 1, HighestLevel);

    /// <summary>
    /// Match 7 and player 42 give rank/team/7/42.
    /// </summary>
    public string GetTeamInfoPath(bool isA) => GetTeamInfoPath(isA ? UidA : UidB);

    /// <summary>Where a player's team of this match is kept.</summary>
    public string GetTeamInfoPath(int Uid) => $"rank/team/{Id.Text()}/{Uid.Text()}";
}
