/*
 * Answers the use of a medicine with three changes, not totals; a change left unset is 0.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgUseMedecine
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
    public int DeltaHp { get; set; }
    public int DeltaMp { get; set; }
    public int DeltaNuqi { get; set; }
}
