/*
 * Answers a phone login; the outcome is in Rst, which sorts first and gets tag 1.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_PhoneLogin
{
    public string? UserName { get; set; }
    public string? Token { get; set; }
    public PhoneLoginRetCode Rst { get; set; }
}
