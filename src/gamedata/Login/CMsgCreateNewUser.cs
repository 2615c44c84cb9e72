/*
 * Carries name and sex for a new user; name is tag 1, sex 2.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgCreateNewUser : ClientMsgBase
{
    public string? name { get; set; }
    public int sex { get; set; }
}
