/*
 * Carries a token as a struct, so an unset message has a null Token, not a null message.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct CMsg_TokenLogin
{
    public string? Token { get; set; }
}
