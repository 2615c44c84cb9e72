/*
 * Answers a login with an int code, not an enum; tags by name: Code 1, Token 2, Uid 3, UserType 4.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgLogin
{
    public int Code { get; set; }
    public int Uid { get; set; }
    public string? Token { get; set; }
    public RealNameUserType UserType { get; set; }
}
