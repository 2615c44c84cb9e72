/*
 * Carries a phone login; Code sorts before Phone and gets tag 1.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct CMsg_PhoneLogin
{
    public string? Phone { get; set; }
    public string? Code { get; set; }
}
