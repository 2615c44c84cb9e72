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
