namespace KXFrameWork.Rpc;

/// <summary>A service that knows whether its caller has logged in. One with methods for those alone has to.</summary>
public interface IKnowAuthStatus
{
    /// <param name="msg">Tells the caller why not.</param>
    bool HasValidAuth(out string? msg);
}
