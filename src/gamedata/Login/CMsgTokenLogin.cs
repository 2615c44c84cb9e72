/*
 * Carries a login by token alone; a property sorting before Token would take its tag 1.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgTokenLogin : ClientMsgBase
{
    public string? Token { get; set; }
}
