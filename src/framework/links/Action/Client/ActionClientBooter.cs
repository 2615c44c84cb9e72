/*
 * Registers at boot what a client can answer by itself, and makes clients. IceBind ties server
 * calls to handlers and action numbers to their classes; it has to run before such calls arrive.
 * The factory gathers a client's surroundings, from the Container or from the caller, and passes
 * them to the constructor.
 */
using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Scut;

/// <summary>What every client can do by itself.</summary>
[KXInitOnBoot(1054), KXExcludeFromScan]
public static class ActionClientBooter
{
    /// <summary>A server that waits longer has forgotten its question.</summary>
    private const int MostDelay = 60_000;

    private static readonly IKXLogger devTest = KXLogManager.GetLogger("DevTest");

    /// <summary>
    /// Without an application object the comparison with true gives false, so outside the console
    /// nothing is bound unless a program is playing.
    /// </summary>
    public static bool Enable_IceBind() => PlatformAware.RunInMSConsole || Solo<IKXApplication>.One?.Playing == true;

    public static void IceBind()
    {
        IServerCallHandlerUtils.RegisterInContainer<EchoMsg, EchoMsg>("echo", (_, said) =>
        {
            KXUtils.LogWarning("收到服务端的消息：[{0}]", said);
            // A null message is answered too, with the bare prefix.
            return new() { Message = "Echo From Client" + said?.Message };
        });
        IServerCallHandlerUtils.RegisterInContainer<TestBaseMessage, string>("any", (_, said) =>
        {
            if (said is TestSubMessage1 or TestSubMessage2)
                KXUtils.LogWarning("收到服务端的消息：[{0}] {1}", said.GetType(), (said as TestSubMessage1)?.Addr ?? (said as TestSubMessage2)?.Tel);
            // The runtime type is named, so a TestSubMessage1 is reported as itself and not as
            // TestBaseMessage; null gives an empty text.
            return said?.GetType().FullName ?? "";
        });
        IServerCallHandlerUtils.RegisterAsync<GetSecret, string>("any", async (client, question) =>
        {
            if (question?.State > 0)
            {
                devTest.Info("收到服务端取得Secret命令。需要延迟 [{0}]MS", question.State);
                // State is the delay in milliseconds, capped by MostDelay: 90000 waits 60000.
                // Zero, a negative number or a null question skips the wait. After it the handler
                // may go on on a pool thread.
                await Task.Delay(Math.Min(question.State, MostDelay)).ConfigureAwait(false);
            }
            // Stored in the client before it is returned, so both ends can be compared; another
            // kind of client only returns it.
            var secret = Guid.NewGuid().ToString();
            (client as ActionClient)?.SecretDevOnly = secret;
            devTest.Info("返回Secret");
            return secret;
        });
        // Number and class are given separately, so they must be kept in step by hand.
        ActionFactory.RegisterOverrideAction<Action44>(44);
        ActionFactory.RegisterOverrideAction<Action45>(45);
        ActionFactory.RegisterOverrideAction<Action5>(5);
        ActionFactory.RegisterOverrideAction<Action6>(6);
        ActionFactory.RegisterOverrideAction<Action7>(7);
        ActionFactory.RegisterOverrideAction<Action9>(9);
    }
}

/// <summary>Makes clients. None connects before its first request.</summary>
public static class ActionClientFactory
{
    /// <summary>For the program as it was put together.</summary>
    public static IActionClient Create(string url) => Create(
        url, Container.Resolve<IActionClientContext>()!, Container.Resolve<IActionClientDefaultErrorHandler>()!, Container.Resolve<IScutSocketOptionsDevOnly>()!);

    /// <summary>
    /// Nothing is taken from the Container here, so this works without any registration.
    /// </summary>
    public static IActionClient Create(
        string url, IActionClientContext context, IActionClientDefaultErrorHandler errorHandler, IScutSocketOptionsDevOnly sockOpts) =>
        new ActionClient(url, context, errorHandler, sockOpts);

    /// <summary>
    /// The default handler only logs a warning; awaited requests report failure through their task.
    /// </summary>
    public static IActionClientAsync CreateAsync(string url) => CreateAsync(url, TrapActionClientDefaultErrorHandler.Instance);

    public static IActionClientAsync CreateAsync(string url, IActionClientDefaultErrorHandler ui) =>
        new ActionClientAsync(url, Container.Resolve<IActionClientContext>()!, ui, Container.Resolve<IScutSocketOptionsDevOnly>()!);
}
