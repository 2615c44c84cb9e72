using System.Reflection;

namespace MLib;

public static partial class ReflectionHelpers
{
    /// <summary>Runs the hook that a module names with <see cref="KXHasEntryPointAttribute"/>, if any. Never throws.</summary>
    public static void TryInvokeKXOnLoaded(this Assembly module) =>
        TryInvoke<KXHasEntryPointAttribute, IRunWhenAsmLoaded>(module, hook => hook.OnAsmLoaded());

    /// <summary>Makes the class that a module's annotation names and hands it over. What fails is told on the console.</summary>
    public static void TryInvoke<TAttribute, TInterface>(this Assembly module, Action<TInterface> action)
        where TAttribute : Attribute, INamesType where TInterface : class
    {
        TAttribute? annotation = null;
        try
        {
            annotation = module.GetCustomAttribute<TAttribute>();
            if (annotation is null)
                return;
            if (typeof(TInterface).IsAssignableFrom(annotation.Type))
                action((TInterface)Activator.CreateInstance(annotation.Type)!);
            else
                MLibMin.MLibBasicSupport.Warn(
                    "[{0}.dll]>[{1}]不是[{2}]", module.GetName().Name, annotation.Type, typeof(TInterface));
        }
        catch (Exception e)
        {
            MLibMin.MLibBasicSupport.Error(
                "TryInvoke执行异常 [{0}.dll]>[{1}]>[{2}] {3}", module.GetName().Name,
                annotation?.GetType().GetSourceName() ?? "NA", annotation?.Type.GetSourceName() ?? "NA", e);
        }
    }
}
