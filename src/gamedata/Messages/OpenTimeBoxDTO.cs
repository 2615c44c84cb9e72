/*
 * Asks to open a time box by key; UseMoney is false unless set.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct OpenTimeBoxDTO
{
    public string? BoxKey { get; set; }
    public bool UseMoney { get; set; }
}
