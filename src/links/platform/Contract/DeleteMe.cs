namespace KXFrameWork.Basalt;

[PlatformRoute("/User/DeleteMe", SignedIn = true)]
public sealed class DeleteMe : IReturnVoid;
