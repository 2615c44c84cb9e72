/*
 * Registers handlers for calls from the server in the container, each under a signature of result
 * type, method and argument type. ProcessServerCall looks them up by the same signature, so T and
 * TR must be the types that the server names. An asynchronous handler is registered under TR, not
 * under Task<TR>.
 */
using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Scut;

/// <summary>Makes handlers known by what they take and give.</summary>
public static class IServerCallHandlerUtils
{
    public static void RegisterInContainer<T, TR>(string methodName, Func<IServerCallHandler> factory, ReuseScope scope = ReuseScope.Container) =>
        Container.Register<IServerCallHandler>(ServerCall.GenSigniture<T, TR>(methodName), _ => factory(), scope, null);

    public static void RegisterInContainer<T, TR>(string methodName, Func<IActionClient, T?, TR> func, ReuseScope scope = ReuseScope.Container) =>
        RegisterInContainer<T, TR>(methodName, () => new SimpleServerCallhandler<T, TR>(func), scope);

    /// <summary>For an answer that takes its time.</summary>
    public static void RegisterAsync<T, TR>(string methodName, Func<IActionClient, T?, Task<TR>> func, ReuseScope scope = ReuseScope.Container) =>
        RegisterInContainer<T, TR>(methodName, () => new SimpleServerCallhandler<T, Task<TR>>(func), scope);
}
