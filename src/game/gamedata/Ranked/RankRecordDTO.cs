/*
 * Sends the bytes of a record together with both teams; each of the three may be null.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankRecordDTO
{
    public byte[]? data { get; set; }
    public ClientTeamInfo? teamA { get; set; }
    public ClientTeamInfo? teamB { get; set; }
}
