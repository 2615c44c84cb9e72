/*
 * Answers a token login; GameHost_TokenLogin also has AutoExitCountDown, which sorts first there,
 * so each shared property's tag is one higher in that type.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_TokenLogin
{
    public TokenLoginRetCode RetCode { get; set; }
    public RealNameUserType UserType { get; set; }
    public string? Msg { get; set; }
    public int Uid { get; set; }
    public string? Username { get; set; }
    public string? UserSessionToken { get; set; }
    public bool IsNewUser { get; set; }
}
