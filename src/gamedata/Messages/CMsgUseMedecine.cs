/*
 * Asks to use a medicine on a role, both named by string keys.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgUseMedecine : ClientMsgBase
{
    public string? MedKey { get; set; }
    public string? RoleKey { get; set; }
}
