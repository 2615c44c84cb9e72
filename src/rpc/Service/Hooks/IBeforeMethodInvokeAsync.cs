namespace KXFrameWork.Rpc;

/// <inheritdoc cref="IBeforeMethodInvoke"/>
public interface IBeforeMethodInvokeAsync
{
    /// <inheritdoc cref="IBeforeMethodInvoke.BeforeMethodInvoke"/>
    Task<(bool Skip, KXNullable<object> Result, Dictionary<string, object?>? Extras)> BeforeMethodInvokeAsync();
}
