using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>
/// Binds the classes of accessors that the build wrote, found by their names. A program that refers to them binds them
/// itself, see <see cref="IPBBoostAutoGenFinderCtrl"/>. Without them everything works, only slower.
/// </summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class PBBoostAutoGenFinder
{
    private const string Module = "Accessors";
    private const string Space = "KXFrameWork.Reflection.";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Booster");

    /// <summary>Tells what isn't there.</summary>
    public static bool Warn { get; set; } = KXRuntimeOptions.Has("Log_BoostAutoFinder_Warn", false);

    public static bool Enable_Do() => Solo<IPBBoostAutoGenFinderCtrl>.One is not { Skip: true };

    public static void Do()
    {
        Try("DefaultProtoBufBoost_AutoGen 注册成功", static module => Bind<IDefaultProtobufBooster>(module, "DefaultProtoBufBoost_AutoGen"));
        Try("CTProtoBufBoost_AutoGen 注册成功", static module => Bind<ICTProtobufBooster>(module, "CTProtoBufBoost_AutoGen"));
    }

    private static void Bind<T>(Assembly module, string name) where T : class =>
        Solo<T>.Bind(module.LoadByNameFromAssembly<T>(Space + name, out var problem) ?? throw new TypeLoadException(problem));

    private static void Try(string success, Action<Assembly> step)
    {
        try
        {
            step(Assembly.Load(Module));
            logger.Debug("₪" + success);
        }
        catch (Exception e)
        {
            if (Warn)
                logger.Warn(e.Message);
        }
    }
}
