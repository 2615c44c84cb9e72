/*
 * Carries a login by password; sorted by name, Password is tag 1, Username 2.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgLogin : ClientMsgBase
{
    public string? Username { get; set; }
    public string? Password { get; set; }
}
