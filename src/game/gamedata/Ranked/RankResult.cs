/*
 * Carries the outcome of a match, with both players' scores before and after, and prints it as
 * text.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankResult
{
    public int RankId { get; set; }
    public int Winner { get; set; }
    public int WinnerStartScore { get; set; }
    public int WinnerEndScore { get; set; }
    public int Loser { get; set; }
    public int LoserStartScore { get; set; }
    public int LoserEndScore { get; set; }
    public string? WinnerTeam { get; set; }
    public string? LoserTeam { get; set; }

    /// <summary>
    /// Numbers are written without regard to the server's culture.
    /// </summary>
    public override string ToString() => string.Create(System.Globalization.CultureInfo.InvariantCulture,
        $"Rank:{RankId}; Winner:{Winner}, {WinnerStartScore} to {WinnerEndScore};Loser:{Loser}, {LoserStartScore} to {LoserEndScore}");

    /// <summary>
    /// Adds the two teams to what ToString gives; a null team prints as nothing.
    /// </summary>
    public string ToCompleteStr() => $"{this}\r\nWinner team:{WinnerTeam}\r\nLoser team:{LoserTeam}";
}
