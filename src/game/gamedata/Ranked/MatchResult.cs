/*
 * Carries the outcome of a search as a code; players, teams and room are nullable, so a result can
 * hold the code alone.
 */
namespace RV58.Server.Shared;

/// <summary>What came of looking for an opponent.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class MatchResult
{
    public int RtnCode { get; set; }
    public RoomPlayerInfo? PlayerA { get; set; }
    public RoomPlayerInfo? PlayerB { get; set; }
    public ClientTeamInfo? TeamA { get; set; }
    public ClientTeamInfo? TeamB { get; set; }
    public RoomInfo? RInfo { get; set; }
}
