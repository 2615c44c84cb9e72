using KXFrameWork.Component;
using KXFrameWork.Rpc;
using KXFrameWork.WebHost;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// What developers may do in a running game from their own machine: look at its files, change them, run a script. Only for
/// calls that came with the access key, and never outside the game's two folders.
/// </summary>
/// <remarks>The flag "persistent" chooses the folder of downloads and saves; otherwise it is that of the program.</remarks>
[KXService("_Debug")]
public static partial class KXEngineDbgService
{
    private const int LongestScript = 3_600_000, LongestUpload = 60_000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXDbg");
    private static long luaLastUpdate;

    [KXRPC]
    public static string _KX_Pelix_ExecuteLua(string memo, string lua)
    {
        CheckAccess();
        return Run(memo, lua);
    }

    [KXRPC]
    public static string _KX_Pelix_ExecuteLuaMainThread(string memo, string lua)
    {
        CheckAccess();
        return MainThreadAsyncRunner.Do(nameof(_KX_Pelix_ExecuteLuaMainThread), LongestScript, logger, () => Run(memo, lua));
    }

    /// <summary>The game uses these scripts from now on, if it takes patches that were put there by hand.</summary>
    /// <param name="lastUpdate">When they were changed last, in the sender's own terms; see <see cref="GetLUALastUpdate"/>.</param>
    /// <param name="keepInManualHotPatch">Makes no difference.</param>
    [KXRPC]
    public static string UploadLUAMainThread(byte[] data, long lastUpdate, bool keepInManualHotPatch)
    {
        CheckAccess();
        if (!HotPatchTestConfig.ManualHotPatchEnabled)
            return "手工热更没有打开，需要在项目配置目录添加 hotpatch_manual";
        return MainThreadAsyncRunner.Do(nameof(UploadLUAMainThread), LongestUpload, logger, () =>
        {
            KXEngineEnv.InManualHotPatchFolder(KXEngineEnv.CELuaABName).WriteAllBytes(data);
            Volatile.Write(ref luaLastUpdate, lastUpdate);
            KXEngineDbgServiceConfig.LuaUploaded?.Invoke();
            return "success";
        });
    }

    /// <summary>Lets the sender skip an upload that would change nothing.</summary>
    [KXRPC]
    public static Boxed<long> GetLUALastUpdate()
    {
        CheckAccess();
        return new(Volatile.Read(ref luaLastUpdate));
    }

    internal static void CheckAccess() => Mini.ThrowIfFalse(KXWebHostRPCService.IsServingDeveloper, "没有调试权限");

    private static string Run(string memo, string lua)
    {
        if (Solo<ILuaExecutor>.One is not { } executor)
            return "当前运行环境没有ILuaExecutor";
        if (!executor.LuaEnvSupported)
            return "当前运行环境不支持ILuaExecutor";
        if (!executor.LuaEnvReady)
            return "当前运行环境LuaExecutor尚未就绪";
        executor.LuaRun(memo, lua);
        return "success";
    }

    /// <summary>A path of a developer's call, which stays in its folder.</summary>
    private static string PathOf(bool persistent, string path)
    {
        CheckAccess();
        var root = persistent ? KXEngineEnv.PersistentDataPath : KXEngineEnv.ProjectPath;
        var full = root.Sub(path);
        Mini.ThrowIfFalse(full.IsSubOf(root), "[{0}]不在允许的目录之内", path);
        return full;
    }
}
