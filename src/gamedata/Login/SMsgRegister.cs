/*
 * Answers a registration; like SMsgLogin without UserType, whose tag sorts last, so the other tags
 * agree.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgRegister
{
    public int Code { get; set; }
    public int Uid { get; set; }
    public string? Token { get; set; }
}
