using System.Globalization;
using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>
/// Runs one method of a service. Each call gets a service object of its own, with the members that came with the call put
/// into its <see cref="KXInjectAttribute"/> properties by type.
/// </summary>
public interface ITolvarServiceRunner
{
    /// <summary>The context that it was found in first.</summary>
    TolvarContext TV { get; }

    ServiceMethod Method { get; }

    object Create();

    /// <summary>Each property gets the first member that fits; one without any stays as it is.</summary>
    object Inject(object service, params ReadOnlySpan<object?> members);

    /// <summary>What the method returns; a task is returned as it is.</summary>
    object? Exec(object? service, params Span<object?> args);

    /// <summary>Adds the names of all types that a call of it can carry.</summary>
    void FillTypeNames(ISet<string> names);

    MethodInfo TheMethodInfo => Method.Method;
    string MethodSimpleName => Method.MethodSimpleName;
    string MethodFullName => Method.MethodFullName;
    bool NeedAuth => Method.NeedAuth;
    bool IsAsync => Method.IsAsync;
    bool IsVoid => Method.IsVoid;
    int QueueId => Method.QueueId;

    object CreateAndInject(params ReadOnlySpan<object?> members) => Inject(Create(), members);

    object? InjectAndExec(object service, ReadOnlySpan<object?> members, params Span<object?> args) =>
        Exec(Inject(service, members), args);

    object? CreateAndExec(ReadOnlySpan<object?> members, params Span<object?> args) => CreateAndExec(members, out _, args);

    object? CreateAndExec(ReadOnlySpan<object?> members, out object service, params Span<object?> args)
    {
        service = Create();
        return InjectAndExec(service, members, args);
    }

    object? ExecStatic(params Span<object?> args)
    {
        Mini.ThrowIfFalse(TheMethodInfo.IsStatic, "{0} 不是static", MethodFullName);
        return Exec(null, args);
    }
}

internal sealed class TolvarServiceRunner(LocalExecutor owner, ServiceMethod method) : ITolvarServiceRunner
{
    private readonly MethodInvoker invoker = MethodInvoker.Create(method.Method);

    public TolvarContext TV => owner.Context;
    public ServiceMethod Method => method;

    public object Create()
    {
        ThrowIfStatic();
        return owner.Create();
    }

    public object Inject(object service, params ReadOnlySpan<object?> members)
    {
        if (members.IsEmpty)
            return service;
        ThrowIfStatic();
        return owner.Inject(service, members);
    }

    public object? Exec(object? service, params Span<object?> args) => invoker.Invoke(service, args);

    public void FillTypeNames(ISet<string> names)
    {
        names.UnionWith(method.CarriedTypes.Select(static type => type.ToString()));
        if (!method.Method.IsStatic)
            names.UnionWith(owner.InjectedTypes.Select(static type => type.ToString()));
    }

    private void ThrowIfStatic() => Mini.ThrowIfTrue(method.Method.IsStatic, "{0} 是static", method.MethodFullName);
}

/// <summary>A runner whose results are known to be a T.</summary>
public readonly record struct ExecContextWithType<T>(ITolvarServiceRunner Runner)
{
    public T? CreateAndExec(ReadOnlySpan<object?> members, params Span<object?> args) => (T?)Runner.CreateAndExec(members, args);

    public T? CreateAndExec<TService>(ReadOnlySpan<object?> members, out TService service, params Span<object?> args) =>
        (T?)Runner.CreateAndExec(members, out service, args);

    public T? InjectAndExec(object service, ReadOnlySpan<object?> members, params Span<object?> args) =>
        (T?)Runner.InjectAndExec(service, members, args);

    public T? CreateAndExecSingleInput(object? input, params ReadOnlySpan<object?> members) =>
        (T?)Runner.CreateAndExecSingleInput(input, members);

    public T? CreateAndExecSingleMember(object? member, params Span<object?> args) =>
        (T?)Runner.CreateAndExecSingleMember(member, args);

    public T? ExecStatic(params Span<object?> args) => (T?)Runner.ExecStatic(args);
    public T? ExecuteSync0(params Span<object?> args) => Runner.ExecuteSync0<T>(args);
}

/// <summary>Runs service methods to their end: static ones, those that need an object, and those that return a task.</summary>
public static class ITolvarServiceRunnerExtensions
{
    private const int CategoryWidth = 12;

    /// <summary>Blocks until the method has ended, so never on a thread that it needs to go on.</summary>
    public static object? ExecuteSync(this ITolvarServiceRunner runner, ReadOnlySpan<object?> members, params Span<object?> args) =>
        Start(runner, members, args) is var result && runner.IsAsync ? ((Task)result!).GetResultG() : result;

    public static T? ExecuteSync<T>(this ITolvarServiceRunner runner, ReadOnlySpan<object?> members, params Span<object?> args) =>
        (T?)runner.ExecuteSync(members, args);

    public static object? ExecuteSync0(this ITolvarServiceRunner runner, params Span<object?> args) => runner.ExecuteSync([], args);
    public static T? ExecuteSync0<T>(this ITolvarServiceRunner runner, params Span<object?> args) => (T?)runner.ExecuteSync([], args);

    public static async Task<object?> ExecuteAsync(
        this ITolvarServiceRunner runner, ReadOnlyMemory<object?> members, params object?[] args)
    {
        var result = Start(runner, members.Span, args);
        if (!runner.IsAsync)
            return result;
        var task = (Task)result!;
        await task.ConfigureAwait(false);
        return task.GetResultG();
    }

    public static async Task<T?> ExecuteAsync<T>(
        this ITolvarServiceRunner runner, ReadOnlyMemory<object?> members, params object?[] args) =>
        (T?)await runner.ExecuteAsync(members, args).ConfigureAwait(false);

    public static Task<T?> ExecuteAsync0<T>(this ITolvarServiceRunner runner, params object?[] args) =>
        runner.ExecuteAsync<T>(default, args);

    public static object? CreateAndExecSingleInput(
        this ITolvarServiceRunner runner, object? input, params ReadOnlySpan<object?> members) => runner.CreateAndExec(members, input);

    public static object? CreateAndExecSingleMember(
        this ITolvarServiceRunner runner, object? member, params Span<object?> args) => runner.CreateAndExec([member], args);

    public static object? CreateAndExec<T>(
        this ITolvarServiceRunner runner, ReadOnlySpan<object?> members, out T service, params Span<object?> args)
    {
        var result = runner.CreateAndExec(members, out object made, args);
        service = (T)made;
        return result;
    }

    private static object? Start(ITolvarServiceRunner runner, ReadOnlySpan<object?> members, Span<object?> args) =>
        runner.TheMethodInfo.IsStatic ? runner.ExecStatic(args) : runner.CreateAndExec(members, args);

    /// <summary>
    /// Arguments from texts, by name in any case or by position. Numbers and texts need no quotes, everything else is JSON.
    /// A parameter without a text gets what its type begins with.
    /// </summary>
    public static object?[] ParseArgs(this ITolvarServiceRunner runner, IReadOnlyDictionary<string, string>? argsJson0)
    {
        var texts = argsJson0?.ToDictionary(static one => one.Key.ToLowerInvariant(), static one => one.Value) ?? [];
        var parameters = runner.Method.Parameters;
        var args = new object?[parameters.Length];
        for (var i = 0; i < args.Length; i++)
        {
            var type = parameters[i].ParameterType;
            args[i] = texts.TryGetValue(parameters[i].Name!.ToLowerInvariant(), out var text)
                || texts.TryGetValue(i.ToString(CultureInfo.InvariantCulture), out text) ? ParseLoose(text, type) : type.GetDefaultG();
        }
        return args;
    }

    /// <summary>The argument of a method that has one, from its JSON.</summary>
    public static object?[] ParseSingleArg(this ITolvarServiceRunner runner, string argJson) =>
        SingleParameter(runner) is { } parameter ? [ParseJson(argJson, parameter.ParameterType)] : [];

    /// <summary>The argument of a method that has one, from the texts of its properties.</summary>
    public static object?[] ParseSingleArg(this ITolvarServiceRunner runner, IReadOnlyDictionary<string, string> argsJson) =>
        SingleParameter(runner) is { } parameter
            ? [ParseJson(The<IMLib461Tools>.One.ConvertToJson(parameter.ParameterType, argsJson), parameter.ParameterType)]
            : [];

    private static ParameterInfo? SingleParameter(ITolvarServiceRunner runner) => runner.Method.Parameters switch
    {
        [] => null,
        [var only] => only,
        _ => throw new Exception(runner.MethodSimpleName + "参数个数不是1"),
    };

    private static object? ParseLoose(string text, Type type)
    {
        var quoted = text is ['"', .., '"'];
        return type == typeof(string) && !quoted ? text : ParseJson(type.IsValueType && !quoted ? "\"" + text + "\"" : text, type);
    }

    private static object? ParseJson(string text, Type type)
    {
        try
        {
            return KXJsonFacade.FromJson(text, type);
        }
        catch (Exception e)
        {
            throw new Exception("反序列化Json异常[{0}]".f(type), e);
        }
    }

    // For lists of methods.

    /// <summary>Null for a method that the context doesn't offer.</summary>
    public static ITolvarServiceRunner? NullIfDisbled(this ITolvarServiceRunner runner, TolvarContext oc) =>
        oc.IsDisabled(runner) ? null : runner;

    public static string DisabledOrEmpty(this ITolvarServiceRunner runner, TolvarContext oc) => oc.IsDisabled(runner) ? "× " : "";

    /// <param name="simple">Without the namespaces of types.</param>
    public static string GetMethodSigniture(this ITolvarServiceRunner runner, bool simple) =>
        simple ? runner.Method.MethodSourceNameNoNameSpace : runner.Method.MethodSourceName;

    /// <summary>With the category in a column before it.</summary>
    public static string CatSigiture(this ITolvarServiceRunner runner, bool simple)
    {
        var category = runner.Method.Category ?? "";
        return "[" + category + "]" + new string(' ', Math.Max(CategoryWidth - category.Length, 0)) + runner.GetMethodSigniture(simple);
    }
}
