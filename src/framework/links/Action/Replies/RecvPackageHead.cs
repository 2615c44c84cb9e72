namespace KXFrameWork.Scut;

/// <summary>With which each reply begins.</summary>
/// <param name="NotNull">There was one.</param>
/// <param name="MsgId">That of the request.</param>
/// <param name="StrTime">The milliseconds that the server took.</param>
public readonly record struct RecvPackageHead(bool NotNull, int ActionId, int MsgId, int ErrorCode, string Description, string StrTime);
