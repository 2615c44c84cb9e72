/*
 * Answers the levelling of a card; an unset struct has RetCode 0, which no outcome uses.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsg_LevelUpGameCard
{
    public LevelUpGameCardRetCode RetCode { get; set; }
    public string? Msg { get; set; }
}
