using System.Reflection;

namespace KXFrameWork.Common;

public sealed class ObjectMethodExecutorFactoryImpl
    : SingletonI<ObjectMethodExecutorFactoryImpl, IObjectMethodExecutorFactory>, IObjectMethodExecutorFactory
{
    public IObjectMethodExecutor Create(MethodInfo method, Type targetType) => new ObjectMethodExecutorImpl(method);
}
