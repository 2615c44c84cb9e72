namespace KXFrameWork.Common;

/// <summary>Runs service methods to their end: static ones, those that need an object, and those that return a task.</summary>
public static partial class ITolvarServiceRunnerExtensions
{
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
}
