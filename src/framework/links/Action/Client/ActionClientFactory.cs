/*
 * Makes clients, plain or awaitable, by passing their surroundings to the constructor. The short
 * overloads take what the caller leaves out from the Container, so those types must be registered
 * first.
 */
namespace KXFrameWork.Scut;

/// <summary>Makes clients. None connects before its first request.</summary>
public static class ActionClientFactory
{
    /// <summary>For the program as it was put together.</summary>
    public static IActionClient Create(string url) => Create(
        url, Container.Resolve<IActionClientContext>()!, Container.Resolve<IActionClientDefaultErrorHandler>()!, Container.Resolve<IScutSocketOptionsDevOnly>()!);

    /// <summary>
    /// Uses only what the caller gives, without the Container.
    /// </summary>
    public static IActionClient Create(
        string url, IActionClientContext context, IActionClientDefaultErrorHandler errorHandler, IScutSocketOptionsDevOnly sockOpts) =>
        new ActionClient(url, context, errorHandler, sockOpts);

    /// <summary>
    /// The handler used here only logs, as awaited requests fail through their task.
    /// </summary>
    public static IActionClientAsync CreateAsync(string url) => CreateAsync(url, TrapActionClientDefaultErrorHandler.Instance);

    public static IActionClientAsync CreateAsync(string url, IActionClientDefaultErrorHandler ui) =>
        new ActionClientAsync(url, Container.Resolve<IActionClientContext>()!, ui, Container.Resolve<IScutSocketOptionsDevOnly>()!);
}
