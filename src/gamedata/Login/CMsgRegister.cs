/*
 * Carries a registration; RecommendCode sorts between Password and Username, so it holds tag 2.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgRegister : ClientMsgBase
{
    public string? Username { get; set; }
    public string? Password { get; set; }
    public string? RecommendCode { get; set; }
}
