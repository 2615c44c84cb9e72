/*
 * Gets the AuthUserSessionG of whoever the token belongs to.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

[ProtoContract]
[PlatformRoute("/User/GetAuth", SignedIn = true)]
public sealed class GetAuthUserSession : IReturn<AuthUserSessionG>;
