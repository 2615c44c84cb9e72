/*
 * Who is signed in, as GetAuthUserSession answers it. Each member travels under its field number,
 * so a number must stay with its member.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

[ProtoContract]
public sealed class AuthUserSessionG
{
    [ProtoMember(1)] public string? UserAuthId { get; set; }
    [ProtoMember(2)] public string? UserAuthName { get; set; }
    [ProtoMember(3)] public string? UserName { get; set; }
    [ProtoMember(4)] public string? DisplayName { get; set; }
    [ProtoMember(5)] public string? Email { get; set; }
    [ProtoMember(6)] public string? BearerToken { get; set; }
}
