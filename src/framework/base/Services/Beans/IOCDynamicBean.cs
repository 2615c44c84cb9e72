namespace KXFrameWork.Common;

/// <summary>Names the class that serves as TAs, in a module that this one doesn't refer to.</summary>
public abstract class IOCDynamicBean<T, TAs> : KXSingleton<T> where T : IOCDynamicBean<T, TAs>, new() where TAs : class
{
    protected abstract string AssemblyName { get; }
    protected abstract string ClassFullName { get; }

    /// <summary>Binds the service; a module or class that is missing is only told.</summary>
    public static void Do()
    {
        var (module, type) = (Instance.AssemblyName, Instance.ClassFullName);
        if (ReflectionHelpers.TryRegisterThisTypeInAssembly<TAs>(module, type, out var msg))
            Mini.Info("[" + type + "@" + module + "] 注册成功");
        else
            Mini.Warn(msg);
    }
}
