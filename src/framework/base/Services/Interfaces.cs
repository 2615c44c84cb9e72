using System.Reflection;

namespace KXFrameWork.Interface.IOC;

/// <summary>Marks a type that is meant for a service slot.</summary>
public interface ISolo : IFreeNewSingleton;

/// <summary>Marks a class whose slot makes the instance itself when nothing was bound.</summary>
public interface ISoloAutoCreate : ISolo;

/// <summary>Marks what service slots serve; registering such a type in the container is needless.</summary>
public interface IFreeNewSingleton;

/// <summary>Marks the classes that have one instance, behind a static property Instance.</summary>
public interface IKXSingletonTag : ISolo;

/// <summary>A service that makes things.</summary>
public interface IKXFactory<out T> : ISolo
{
    T Create();
}

public interface IKXFactory<in T1, out T> : ISolo
{
    T Create(T1 arg1);
}

public interface IKXFactory<in T1, in T2, out T> : ISolo
{
    T Create(T1 arg1, T2 arg2);
}

public interface IKXFactory<in T1, in T2, in T3, out T> : ISolo
{
    T Create(T1 arg1, T2 arg2, T3 arg3);
}

public interface IKXFactory<in T1, in T2, in T3, in T4, out T> : ISolo
{
    T Create(T1 arg1, T2 arg2, T3 arg3, T4 arg4);
}

public interface IHasInstance<out T>
{
    T? I { get; }
}

/// <summary>Marks the interfaces by which a class wants to be found in the container.</summary>
public interface IContainerAware;

/// <summary>Calls one method on any object of its class.</summary>
public interface IObjectMethodExecutor : ISolo
{
    /// <summary>What the method returns; a task is returned as it is.</summary>
    object? Execute(object? target, object?[] parameters);
}

public interface IObjectMethodExecutorFactory : IKXFactory<MethodInfo, Type, IObjectMethodExecutor>;

/// <summary>Where a program's settings come from. Keys are asked for in lower case.</summary>
public interface IAppConfigProvider
{
    string? Get(string key);
    string[] Keys { get; }
}

/// <summary>Answers while no other <see cref="IAppConfigProvider"/> is bound.</summary>
public interface IDefaultAppConfigProvider : IAppConfigProvider;

/// <summary>One of the services of the bean that does nothing.</summary>
public interface IContainerTestDummy
{
    void Do();
}

/// <inheritdoc cref="IContainerTestDummy"/>
public interface IContainerTestDummy2
{
    void Do2();
}
