/*
 * Describes the requests to the ID service and their answers. PlatformRoute gives a request its
 * path, its verbs and whether it needs a signed-in user; IReturn names the type of the answer, and
 * IReturnVoid stands for none. Types with ProtoContract can also travel as Protobuf.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

public class AuthInfoEasy
{
    public string? UserName { get; set; }
    public string? UserId { get; set; }
    public string? BearerToken { get; set; }
}

[PlatformRoute("/User/GetAuthInfoEasy", SignedIn = true)]
public sealed class GetAuthInfoEasy : IReturn<AuthInfoEasy>;

/// <summary>
/// Protobuf knows the members by their numbers, not their names: a number that is changed or reused
/// makes the two ends misread each other.
/// </summary>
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

[ProtoContract]
[PlatformRoute("/User/GetAuth", SignedIn = true)]
public sealed class GetAuthUserSession : IReturn<AuthUserSessionG>;

/// <summary>
/// The path is spelt differently from the class and has to agree with the server's.
/// </summary>
[PlatformRoute("/User/ForeighAuthByUserSecret")]
public sealed class ForeignAuthByUserSecret : IReturn<ForeignAuthResponse>
{
    public string? Region { get; set; }
    public string? UserName { get; set; }

    /// <summary>As JSON: what proves who it is.</summary>
    public string? Secret { get; set; }
}

/// <summary>
/// LoginForeign looks at Success first and takes the inherited id and token only when it is true.
/// </summary>
public sealed class ForeignAuthResponse : AuthInfoEasy
{
    public bool Success { get; set; }

    /// <summary>Why not.</summary>
    public string? Message { get; set; }
}

[ProtoContract]
[PlatformRoute("/User/CheckExistance")]
public sealed class CheckName : IReturn<bool>
{
    [ProtoMember(1)] public string? Name { get; set; }
}

[ProtoContract]
[PlatformRoute("/User/DeleteMe", SignedIn = true)]
public sealed class DeleteMe : IReturnVoid;

/// <summary>Stored with POST, removed with DELETE.</summary>
[ProtoContract]
[PlatformRoute("/KeyValue/{Key}", Verbs = "POST, DELETE", SignedIn = true)]
public sealed class KeyValue : IReturnVoid
{
    /// <summary>
    /// Also fills {Key} in the path.
    /// </summary>
    [ProtoMember(1)] public string? Key { get; set; }
    [ProtoMember(2)] public string? Value { get; set; }
    [ProtoMember(3)] public int ExpireMS { get; set; }
}

/// <summary>
/// Shares its path with KeyValue and differs by the verb; it is a type of its own because it
/// returns a string.
/// </summary>
[ProtoContract]
[PlatformRoute("/KeyValue/{Key}", Verbs = "GET", SignedIn = true)]
public sealed class GetKeyValue : IReturn<string>
{
    [ProtoMember(1)] public string? Key { get; set; }
}
