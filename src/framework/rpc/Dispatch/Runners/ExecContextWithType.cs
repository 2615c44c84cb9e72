namespace KXFrameWork.Common;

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
