/*
 * Names no user and expects no answer; the route needs a sign-in.
 */
namespace KXFrameWork.Basalt.Support.IDService;

[PlatformRoute("/User/DeleteMe", SignedIn = true)]
public sealed class DeleteMe : IReturnVoid;
