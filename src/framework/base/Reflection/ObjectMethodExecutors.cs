using System.Reflection;

namespace KXFrameWork.Common;

public sealed class ObjectMethodExecutorFactoryImpl
    : SingletonI<ObjectMethodExecutorFactoryImpl, IObjectMethodExecutorFactory>, IObjectMethodExecutorFactory
{
    public IObjectMethodExecutor Create(MethodInfo method, Type targetType) => new ObjectMethodExecutorImpl(method);
}

internal sealed class ObjectMethodExecutorImpl(MethodInfo method) : IObjectMethodExecutor
{
    private readonly MethodInvoker invoker = MethodInvoker.Create(method);

    public object? Execute(object? target, object?[] parameters) => invoker.Invoke(target, parameters.AsSpan());
}
