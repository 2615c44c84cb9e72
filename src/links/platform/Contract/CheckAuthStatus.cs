/*
 * Request without parameters that needs a sign-in and returns a string.
 */
namespace KXFrameWork.Basalt;

[PlatformRoute("/Default/CheckAuthStatus", SignedIn = true)]
public sealed class CheckAuthStatus : IReturn<string>;
