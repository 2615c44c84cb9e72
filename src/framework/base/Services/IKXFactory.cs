namespace KXFrameWork.Interface.IOC;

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
