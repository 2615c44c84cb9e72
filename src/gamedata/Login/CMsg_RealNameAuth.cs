/*
 * Carries the real-name details with a token; tags follow the names: IdCard 1, RealName 2, Token
 * 3.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct CMsg_RealNameAuth
{
    public string? IdCard { get; set; }
    public string? RealName { get; set; }
    public string? Token { get; set; }
}
