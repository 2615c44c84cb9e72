namespace KXFrameWork.Basalt;

[PlatformRoute("/User/GetAuth", SignedIn = true)]
public sealed class GetAuthUserSession : IReturn<AuthUserSessionG>;
