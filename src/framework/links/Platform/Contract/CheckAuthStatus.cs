/*
 * Has no members: the token alone is asked about, and text answers.
 */
namespace KXFrameWork.Basalt.Support;

[PlatformRoute("/Default/CheckAuthStatus", SignedIn = true)]
public sealed class CheckAuthStatus : IReturn<string>;
