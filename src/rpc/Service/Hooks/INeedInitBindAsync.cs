namespace KXFrameWork.Rpc;

/// <inheritdoc cref="INeedInitBind"/>
public interface INeedInitBindAsync
{
    /// <inheritdoc cref="INeedInitBind.InitBind"/>
    Task<(ErrorCode Code, string? Text)> InitBindAsync();
}
