/*
 * Gets the AuthInfoEasy of whoever the token belongs to.
 */
namespace KXFrameWork.Basalt.Support.IDService;

[PlatformRoute("/User/GetAuthInfoEasy", SignedIn = true)]
public sealed class GetAuthInfoEasy : IReturn<AuthInfoEasy>;
