using System.Reflection;

namespace KXFrameWork.Common;

internal sealed class ObjectMethodExecutorImpl(MethodInfo method) : IObjectMethodExecutor
{
    private readonly MethodInvoker invoker = MethodInvoker.Create(method);

    public object? Execute(object? target, object?[] parameters) => invoker.Invoke(target, parameters.AsSpan());
}
