namespace KXFrameWork.Rpc;

/// <summary>A service that gets ready for its caller, or refuses, before anything else is asked of it.</summary>
public interface INeedInitBind
{
    /// <returns>Anything but success ends the call.</returns>
    (ErrorCode Code, string? Text) InitBind();
}
