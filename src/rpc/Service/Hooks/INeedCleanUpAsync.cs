namespace KXFrameWork.Rpc;

/// <inheritdoc cref="INeedCleanUp"/>
public interface INeedCleanUpAsync
{
    /// <inheritdoc cref="INeedCleanUp.CleanUp"/>
    Task<KXNullable<object>> CleanUpAsync(KXNullable<object> result);
}
