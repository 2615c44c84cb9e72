namespace KXFrameWork.Rpc;

/// <summary>A service that can answer calls in place of their methods.</summary>
public interface IBeforeMethodInvoke
{
    /// <returns>With Skip, the rest is the answer and the method doesn't run.</returns>
    (bool Skip, KXNullable<object> Result, Dictionary<string, object?>? Extras) BeforeMethodInvoke();
}

/// <inheritdoc cref="IBeforeMethodInvoke"/>
public interface IBeforeMethodInvokeAsync
{
    /// <inheritdoc cref="IBeforeMethodInvoke.BeforeMethodInvoke"/>
    Task<(bool Skip, KXNullable<object> Result, Dictionary<string, object?>? Extras)> BeforeMethodInvokeAsync();
}

/// <summary>A service that sends more than the result.</summary>
public interface IHasExtraReturns
{
    Dictionary<string, object?>? ExtraReturns { get; }
}

/// <summary>A service that knows whether its caller has logged in. One with methods for those alone has to.</summary>
public interface IKnowAuthStatus
{
    /// <param name="msg">Tells the caller why not.</param>
    bool HasValidAuth(out string? msg);
}

/// <inheritdoc cref="IKnowAuthStatus"/>
public interface IKnowAuthStatusAsync
{
    Task<(bool Valid, string? Msg)> HasValidAuthAsync();
}

/// <summary>A service with something left to do after a method has run.</summary>
public interface INeedCleanUp
{
    /// <returns>What the caller gets.</returns>
    KXNullable<object> CleanUp(KXNullable<object> result);
}

/// <inheritdoc cref="INeedCleanUp"/>
public interface INeedCleanUpAsync
{
    /// <inheritdoc cref="INeedCleanUp.CleanUp"/>
    Task<KXNullable<object>> CleanUpAsync(KXNullable<object> result);
}

/// <summary>A service that gets ready for its caller, or refuses, before anything else is asked of it.</summary>
public interface INeedInitBind
{
    /// <returns>Anything but success ends the call.</returns>
    (ErrorCode Code, string? Text) InitBind();
}

/// <inheritdoc cref="INeedInitBind"/>
public interface INeedInitBindAsync
{
    /// <inheritdoc cref="INeedInitBind.InitBind"/>
    Task<(ErrorCode Code, string? Text)> InitBindAsync();
}

/// <summary>A service that wants to know in which context it runs.</summary>
public interface INeedTolvarName
{
    string? TolvarName { get; set; }
}
