using System.Reflection;

namespace MLib;

public static partial class ReflectionHelpers
{
    /// <summary>Runs the hook that a module names with <see cref="KXHasEntryPointAttribute"/>, if any. Never throws.</summary>
    public static void TryInvokeKXOnLoaded(this Assembly module) =>
        TryInvoke<KXHasEntryPointAttribute, IRunWhenAsmLoaded>(module, hook => hook.OnAsmLoaded());

    public static void TryInvokePluginLoad(
        this Assembly module, bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder, string plugInFolder,
        string configJson) =>
        TryInvokePlugin(
            module, one => one.OnLoad(cleanPluginMode, pk, allPluginsPersistentRootFolder, plugInFolder, configJson));

    public static void TryInvokePluginUnload(this Assembly module, bool newVerLoaded, string reason) =>
        TryInvokePlugin(module, one => one.OnUnload(newVerLoaded, reason));

    /// <summary>Fails for a module that was loaded from memory.</summary>
    public static void TryInvokePluginLoadInMainDomain(
        this Assembly module, bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder)
    {
        Mini.ThrowIfTrue(module.Location.Length == 0, "ASM[{0}] 属于动态加载，无法直接在MainDomain中使用", module.GetName().Name);
        TryInvokePlugin(module, one => one.OnLoadInMainDomain(cleanPluginMode, pk, allPluginsPersistentRootFolder));
    }

    /// <summary>Makes the class that a module's annotation names and hands it over. What fails is told on the console.</summary>
    public static void TryInvoke<TAttribute, TInterface>(this Assembly module, Action<TInterface> action)
        where TAttribute : Attribute, IHasType where TInterface : class
    {
        TAttribute? annotation = null;
        try
        {
            annotation = module.GetCustomAttribute<TAttribute>();
            if (annotation is null)
                return;
            if (typeof(TInterface).IsAssignableFrom(annotation.TheType))
                action((TInterface)Activator.CreateInstance(annotation.TheType)!);
            else
                MLibMin.MLibBasicSupport.Warn(
                    "[{0}.dll]>[{1}]不是[{2}]", module.GetName().Name, annotation.TheType, typeof(TInterface));
        }
        catch (Exception e)
        {
            MLibMin.MLibBasicSupport.Error(
                "TryInvoke执行异常 [{0}.dll]>[{1}]>[{2}] {3}", module.GetName().Name,
                annotation?.GetType().GetSourceName() ?? "NA", annotation?.TheType.GetSourceName() ?? "NA", e);
        }
    }

    private static void TryInvokePlugin(Assembly module, Action<IPluginController> action) =>
        TryInvoke<KXPlugInControllerAttribute, IPluginController>(module, action);
}
