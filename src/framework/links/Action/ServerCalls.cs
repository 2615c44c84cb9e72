/*
 * Carries calls in both directions. An outgoing Action3 writes the method name, the names of its
 * input and output types and the extra messages, then the input as protobuf bytes, and
 * DecodePackage stores the reply where GetResult reads it. For calls from the server, handlers are
 * registered in the container under a signature made of the method name and both types, and Do
 * casts the untyped input before the typed DoInner gets it.
 */
using KXFrameWork.Scut.RPC;
using KXProtoBuf;

namespace KXFrameWork.Scut;

/// <summary>Calls a method of the server.</summary>
internal sealed class Action3<T, TR>(string? method, T? input) : GameAction(3)
{
    private const string Owner = "Action3";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("AClient");

    /// <summary>
    /// Holds the reply under "ret". DecodePackage fills it, GetResult and Dispose look there, and
    /// GetResponseData gives out this same dictionary.
    /// </summary>
    private readonly Dictionary<object, object?> _ActionResult = [];

    /// <summary>
    /// With FullMethodInContext, a method GetRank that takes an int and gives a string reads
    /// "GetRank(Int32):String", otherwise just "GetRank".
    /// </summary>
    public override string Title
    {
        get
        {
            var name = method ?? "Any";
            return Action3Config.FullMethodInContext ? "{0}({1}):{2}".f(name, typeof(T).Name, typeof(TR).Name) : name;
        }
    }

    /// <summary>Who wants to read the reply himself gets all of it.</summary>
    private static bool ReadsItself => typeof(TR) == typeof(BinaryReader);

    /// <summary>
    /// For a reference type, null can mean that no reply was decoded yet, that it had no body, or
    /// that decoding failed.
    /// </summary>
    public TR? GetResult() => (TR?)_ActionResult.GetValueOrDefault("ret");

    /// <summary>
    /// A reader handed out by GetResult belongs to this action, so it must be read before the
    /// action is disposed.
    /// </summary>
    public override void Dispose()
    {
        if (_ActionResult.GetValueOrDefault("ret") is BinaryReader reader)
            reader.Dispose();
    }

    protected override void SendParameter(NetWriter writer, ActionParam? actionParam)
    {
        writer.writeString("method", method);
        writer.writeString("input", typeof(T).FullName);
        // BinaryReader only says how the caller reads, so the server is told System.String
        // instead.
        writer.writeString("output", ReadsItself ? typeof(string).FullName : typeof(TR).FullName);
        if (!Action3Config.DisableExtraMessage && Solo<IHasAction3ExtraMessage>.One is { } extra)
            foreach (var message in extra.ExtraMessages)
                writer.writeString("extra/" + message.GetType().FullName, KXJsonFacade.ToJson(message));
        // Without input the request ends after its names and has no body.
        if (input is null)
            return;
        try
        {
            var body = DirectProtoBufTools.SerializeAsBufferFromPool(input, Owner);
            writer.WriteBytes(ref body);
        }
        catch (Exception e)
        {
            logger.ErrorByInterval(60, "无法序列化 [{0}] {1}", typeof(T).GetSourceName(), e.Message);
            // A request that can't be serialized fails for the caller, while a reply that can't be
            // read only becomes null.
            throw;
        }
    }

    protected override void DecodePackage(NetReader reader)
    {
        if (ReadsItself)
        {
            _ActionResult["ret"] = reader.TryTakeOutSubStream();
            return;
        }
        try
        {
            _ActionResult["ret"] = reader.TryReadEndAsStream() is { } body ? DirectProtoBufTools.Deserialize<TR>(body) : null;
        }
        catch (Exception e)
        {
            _ActionResult["ret"] = null;
            logger.ErrorByInterval(60, "反序列化失败 [{0}]\r\n{1}", typeof(TR).GetSourceName(), e);
        }
    }

    protected override Dictionary<object, object?> GetResponseData() => _ActionResult;
}

internal static class Action3Config
{
    /// <summary>Log lines name the types, too.</summary>
    public static readonly bool FullMethodInContext = KXRuntimeOptions.Has("Action3FullContext");

    /// <summary>
    /// Read once, when the class is first used. A later change of the option has no effect.
    /// </summary>
    public static readonly bool DisableExtraMessage = KXRuntimeOptions.Has("Action3_DisableExtraMessage");
}

/// <summary>Answers one kind of call from the server.</summary>
public interface IServerCallHandler
{
    /// <returns>The result, or a task of it: the client goes on meanwhile.</returns>
    object? Do(IActionClient client, object? ti);
}

public abstract class AbstractServerCallhandler<T, TR> : IServerCallHandler
{
    /// <summary>
    /// This is a cast and no conversion: a boxed int fails for a T of long.
    /// </summary>
    public object? Do(IActionClient client, object? ti) => DoInner(client, (T?)ti);

    protected abstract TR DoInner(IActionClient client, T? input);
}

public sealed class SimpleServerCallhandler<T, TR>(Func<IActionClient, T?, TR> func) : AbstractServerCallhandler<T, TR>
{
    protected override TR DoInner(IActionClient client, T? input) => func(client, input);
}

/// <summary>Makes handlers known by what they take and give.</summary>
public static class IServerCallHandlerUtils
{
    /// <summary>
    /// The signature is the key, so T and TR must be the types that the server's call is looked up
    /// by. They may differ from the handler's own: RegisterAsync registers under TR a handler that
    /// returns Task&lt;TR&gt;.
    /// </summary>
    public static void RegisterInContainer<T, TR>(string methodName, Func<IServerCallHandler> factory, ReuseScope scope = ReuseScope.Container) =>
        Container.Register<IServerCallHandler>(ServerCall.GenSigniture<T, TR>(methodName), _ => factory(), scope, null);

    public static void RegisterInContainer<T, TR>(string methodName, Func<IActionClient, T?, TR> func, ReuseScope scope = ReuseScope.Container) =>
        RegisterInContainer<T, TR>(methodName, () => new SimpleServerCallhandler<T, TR>(func), scope);

    /// <summary>For an answer that takes its time.</summary>
    public static void RegisterAsync<T, TR>(string methodName, Func<IActionClient, T?, Task<TR>> func, ReuseScope scope = ReuseScope.Container) =>
        RegisterInContainer<T, TR>(methodName, () => new SimpleServerCallhandler<T, Task<TR>>(func), scope);
}
