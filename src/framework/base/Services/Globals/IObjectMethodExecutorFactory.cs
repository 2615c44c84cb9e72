using System.Reflection;

namespace KXFrameWork.Interface.IOC;

public interface IObjectMethodExecutorFactory : IKXFactory<MethodInfo, Type, IObjectMethodExecutor>;
