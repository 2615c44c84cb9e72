using System.Reflection;

namespace KXFrameWork.Common;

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
