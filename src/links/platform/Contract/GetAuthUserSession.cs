/*
 * Request without parameters for the AuthUserSessionG of a signed-in user.
 */
namespace KXFrameWork.Basalt.Support.IDService;

[PlatformRoute("/User/GetAuth", SignedIn = true)]
public sealed class GetAuthUserSession : IReturn<AuthUserSessionG>;
