namespace KXFrameWork.Common;

// How calls find their method.
public sealed partial class TolvarContext
{
    /// <summary>By a formal address or a simple key. Null when there is no such method, or several.</summary>
    public ITolvarServiceRunner? FindRunner(string easyMethodName_Address) => Find(easyMethodName_Address);

    /// <summary>As <see cref="FindRunner(string)"/>, in all linked contexts.</summary>
    public static ITolvarServiceRunner? SmartFindRunner(string easyMethodName_Address) =>
        Linkeds().Select(context => context.Find(easyMethodName_Address)).FirstOrDefault(static found => found is not null);

    /// <summary>
    /// By what a call carries. A method that returns the result itself comes before one that returns a task of it.
    /// </summary>
    /// <param name="typeStrs">The names of the result's type and those of the arguments.</param>
    /// <param name="keyDbgOnly">What was looked for, when nothing was found.</param>
    public ITolvarServiceRunner? FindRunnerWithRetSyncOrAsync(
        string method, ReadOnlySpan<string> typeStrs, out string? keyDbgOnly)
    {
        var found = FindSyncOrAsync(method, typeStrs);
        keyDbgOnly = found is null ? MethodKey.Text(method, typeStrs) : null;
        return found;
    }

    /// <summary>
    /// As <see cref="FindRunnerWithRetSyncOrAsync"/>, in all linked contexts. When several have the method, any may answer.
    /// </summary>
    public static ITolvarServiceRunner? SmartFindRunnerWithRetSyncOrAsync(
        string method, ReadOnlySpan<string> typeStrs, out string? keyDbgOnly)
    {
        keyDbgOnly = null;
        foreach (var context in Alive())
            if (context.Linked && context.FindSyncOrAsync(method, typeStrs) is { } found)
                return found;
        keyDbgOnly = MethodKey.Text(method, typeStrs);
        return null;
    }

    // By types. The method "Any" takes what no other does.

    public ITolvarServiceRunner? FindRunner(string inputType, string outputType, string method) =>
        Look(method, [outputType, inputType], isAsync: false, any: true).Runner;

    public ITolvarServiceRunner? FindRunner(Type inputType, Type outputType, string method) =>
        FindRunner(outputType, method, inputType);

    public ITolvarServiceRunner? FindRunner(Type outputType, string method, params ReadOnlySpan<Type> args) =>
        Look(method, NamesOf(outputType, args), isAsync: false, any: true).Runner;

    /// <summary>Takes a method that returns a task of the output, too.</summary>
    public ITolvarServiceRunner? FindRunnerSyncOrAsync(Type outputType, string method, params ReadOnlySpan<Type> args) =>
        FindSyncOrAsync(method, NamesOf(outputType, args), any: true);

    /// <inheritdoc cref="FindRunnerSyncOrAsync"/>
    /// <param name="async">It is one that returns a task.</param>
    public ITolvarServiceRunner? FindRunner(Type outputType, string method, out bool async, params ReadOnlySpan<Type> args)
    {
        var found = FindRunnerSyncOrAsync(outputType, method, args);
        async = found is { IsAsync: true };
        return found;
    }

    /// <summary>Follows a path of properties from an object to a method: see <see cref="LocalExecutor.Find"/>.</summary>
    public (object Service, ITolvarServiceRunner Runner, string Method) FindLocalRunner(
        object service, string exp, bool offeredOnly = false) =>
        GetLocalExecutorCached(service.GetType()).Find(service, exp, offeredOnly);

    private static IEnumerable<TolvarContext> Linkeds() => Alive().Where(static context => context.Linked);

    private static string[] NamesOf(Type output, ReadOnlySpan<Type> args)
    {
        var names = new string[args.Length + 1];
        names[0] = output.ToString();
        for (var i = 0; i < args.Length; i++)
            names[i + 1] = args[i].ToString();
        return names;
    }

    private ITolvarServiceRunner? FindSyncOrAsync(string method, ReadOnlySpan<string> types) =>
        FindSyncOrAsync(method, types, TolvarConfig.EnableAnyMethod);

    private ITolvarServiceRunner? FindSyncOrAsync(string method, ReadOnlySpan<string> types, bool any)
    {
        var (runner, exists) = Look(method, types, isAsync: false, any);
        return exists ? runner : Look(method, types, isAsync: true, any).Runner;
    }

    /// <summary>A method that is disabled exists, and nothing else takes its calls.</summary>
    private (ITolvarServiceRunner? Runner, bool Exists) Look(string method, ReadOnlySpan<string> types, bool isAsync, bool any)
    {
        using var key = new MethodKey(method, types, isAsync);
        var found = Look(key.Span);
        return found.Exists || !any ? found : Look("Any", types, isAsync, any: false);
    }

    private ITolvarServiceRunner? Find(ReadOnlySpan<char> key) => Look(key).Runner;

    private (ITolvarServiceRunner? Runner, bool Exists) Look(ReadOnlySpan<char> key)
    {
        TryInitIf();
        lock (sync)
            return runners.Find(key) is { } found ? (found.NullIfDisbled(this), true) : default;
    }

    internal bool IsDisabled(ITolvarServiceRunner runner)
    {
        if (!runner.Method.DisabledByDefault)
            return false;
        lock (sync)
            return !enabledTypes.Contains(runner.Method.Class);
    }
}
