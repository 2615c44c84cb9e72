/*
 * Request without parameters for the AuthInfoEasy of a signed-in user.
 */
namespace KXFrameWork.Basalt;

[PlatformRoute("/User/GetAuthInfoEasy", SignedIn = true)]
public sealed class GetAuthInfoEasy : IReturn<AuthInfoEasy>;
