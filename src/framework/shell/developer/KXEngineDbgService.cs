using System.Collections.Concurrent;
using System.Diagnostics;
using KXFrameWork.Component;
using KXFrameWork.ConfigTable;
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
public static class KXEngineDbgService
{
    private const int LongestScript = 3_600_000, LongestUpload = 60_000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXDbg");
    private static readonly HttpClient downloads = new(HttpHandlers.Create()) { Timeout = Timeout.InfiniteTimeSpan };

    private static readonly Lazy<BeanDictFacadeToolsV1<IBeanDictContext>> tables = new(static () =>
    {
        var updater = new XMLBDUpdater(PSolo<IBeanDictContext>.One!);
        return new(static () => PSolo<IBeanDictContext>.One, () => updater, static () => ConfigTable.ConfigTable.Instance, static () => Solo<IKnowManualHotPatch>.One);
    });

    private static long luaLastUpdate, xmlLastUpdate;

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

    /// <summary>The folder itself stays.</summary>
    [KXRPC]
    public static string _KX_Pellix_ClearFolder(bool persistent, string path)
    {
        var folder = PathOf(persistent, path);
        if (folder.SafeClearDirectory() is { } left)
            logger.Warn("清理目录完成[{0}], 无法删除：{1}", folder, string.Join("\r\n", left));
        else
            logger.Info("清理目录完成[{0}]", folder);
        return "success";
    }

    [KXRPC]
    public static string _KX_Pellix_Unzip(bool persistent, string path, bool clearFirst, byte[] data)
    {
        var folder = PathOf(persistent, path);
        Unzip(folder, clearFirst, new MemoryStream(data));
        logger.Info("解压完成，目录[{0}] {1}", folder, folder.SafeFolderSizeG());
        return "success";
    }

    /// <param name="zipFilePath">A whole path on the device.</param>
    [KXRPC]
    public static string _KX_Pellix_UnzipFile(bool persistent, string path, bool clearFirst, string zipFilePath)
    {
        var folder = PathOf(persistent, path);
        Unzip(folder, clearFirst, zipFilePath.OpenReadStream());
        logger.Info("解压[{2}]完成，目录[{0}] {1}", folder, folder.SafeFolderSizeG(), zipFilePath);
        return "success";
    }

    /// <returns>A path a line, seen from the folder.</returns>
    [KXRPC]
    public static string _KX_Pellix_GetAllFiles(bool persistent, string path)
    {
        var folder = PathOf(persistent, path);
        logger.Info("_KX_Pellix_GetAllFiles({0})", folder);
        return string.Join("\r\n", folder.GetAllFiles().Select(file => file.FullName.RelativeOf(folder)));
    }

    [KXRPC]
    public static string _KX_Pellix_FileExist(bool persistent, string path) => PathOf(persistent, path).ExistsAsFile() ? "true" : "false";

    [KXRPC]
    public static byte[] _KX_Pellix_ReadFile(bool persistent, string path)
    {
        var file = PathOf(persistent, path);
        var data = file.ReadAllBytes();
        logger.Info("_KX_Pellix_ReadFile({0}, {1})", file, data.Length.ToMBKBB());
        return data;
    }

    [KXRPC]
    public static string _KX_Pellix_WriteFile(bool persistent, string path, byte[] data) => Told(() =>
    {
        var file = PathOf(persistent, path);
        logger.Info("_KX_Pellix_WriteFile({0}, {1})", file, data.Length.ToMBKBB());
        file.WriteAllBytes(data);
    });

    [KXRPC]
    public static string _KX_Pellix_DelFile(bool persistent, string path) => Told(() =>
    {
        var file = PathOf(persistent, path);
        logger.Info("_KX_Pellix_DelFile [{0}]", file);
        file.Delete();
    });

    /// <returns>Its length and its MD5 sum.</returns>
    [KXRPC]
    public static Boxed<int, byte[]> _KX_Pellix_GetFileInfo(bool persistent, string path)
    {
        var file = PathOf(persistent, path);
        return new((int)file.FileSize(), file.FileMD5Bin());
    }

    /// <returns>For each file its path, seen from the folder, its length and its MD5 sum.</returns>
    [KXRPC]
    public static List<Boxed<string, int, byte[]>> _KX_Pellix_GetFileInfos(bool persistent, string path)
    {
        var folder = PathOf(persistent, path);
        logger.Info("_KX_Pellix_GetFileInfos({0})", folder);
        var clock = Stopwatch.StartNew();
        var progress = new IntervalCtrl(TimeSpan.FromSeconds(0.5), doFirst: false);
        var infos = new List<Boxed<string, int, byte[]>>();
        foreach (var file in folder.GetAllFiles())
        {
            var name = file.FullName.RelativeOf(folder);
            infos.Add(new() { Value1 = name, Value2 = (int)file.Length, Value3 = file.FullName.FileMD5Bin() });
            if (progress.CanDo)
                logger.Info("Working on [{0}] 累计[{1}]", name, infos.Count);
        }
        logger.Info("_KX_Pellix_GetFileInfos耗时[{0}]", clock.Elapsed.FormatTimeSpanShort());
        return infos;
    }

    private static void Unzip(string folder, bool clearFirst, Stream archive)
    {
        // What was there goes when the new files are in their places: the archive may be damaged.
        new KXFastZip { CleanDstFolder = clearFirst }.UnZip(archive, folder, null);
        if (clearFirst)
            logger.Info("清理目录完成[{0}]", folder);
    }

    /// <summary>"success", or what went wrong.</summary>
    private static string Told(Action work)
    {
        try
        {
            work();
            return "success";
        }
        catch (Exception e)
        {
            return e.Message;
        }
    }

    // Files that the device gets from somewhere by itself.

    /// <summary>Answers at once; the log says when all is done.</summary>
    /// <param name="tasks">Each a folder's flag, a path in it and an address.</param>
    /// <param name="concurrent">How many at a time.</param>
    [KXRPC]
    public static string _KX_Pellix_DownloadMultiAsync(List<Boxed<bool, string, string>> tasks, int concurrent)
    {
        var files = new ConcurrentStack<(string File, string Url)>(tasks.Select(static one => (PathOf(one.Value1, one.Value2!), one.Value3!)));
        if (concurrent > 0)
            DownloadAll(files, concurrent).CatchAndLog();
        return "success";
    }

    /// <returns>"success", or what went wrong. A download that takes longer goes on.</returns>
    [KXRPC]
    public static string _KX_Pellix_Download(bool persistent, string path, string url, int waitMS)
    {
        var download = Download(PathOf(persistent, path), url);
        return download.Wait(waitMS) ? download.Result ?? "success" : $"下载超时[{waitMS}]";
    }

    private static async Task DownloadAll(ConcurrentStack<(string File, string Url)> files, int concurrent)
    {
        var (errors, done) = (0, 0);
        await Task.WhenAll(Enumerable.Range(0, Math.Min(concurrent, Math.Max(files.Count, 1))).Select(async _ =>
        {
            while (files.TryPop(out var next))
            {
                if (await Download(next.File, next.Url).ConfigureAwait(false) is null)
                    Interlocked.Increment(ref done);
                else
                    Interlocked.Increment(ref errors);
            }
        })).ConfigureAwait(false);
        logger.Info("₪全部下载完成：[错误{0} /成功{1}]", errors, done);
    }

    /// <returns>Null, or what went wrong; the old file is still there then.</returns>
    private static async Task<string?> Download(string file, string url)
    {
        string? error;
        try
        {
            using var response = await downloads.GetAsync(url, HttpCompletionOption.ResponseHeadersRead).ConfigureAwait(false);
            error = response.IsSuccessStatusCode ? null : $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}";
            if (error is null)
            {
                var body = await response.Content.ReadAsStreamAsync().ConfigureAwait(false);
                file.ReplaceBy(body.CopyTo);
            }
        }
        catch (Exception e)
        {
            error = e.Message;
        }
        if (error is null)
            logger.Info("下载成功: [{0}]>[{1}]", url, file);
        else
            logger.Error("下载失败:[{0}] [{1}]>[{2}]", error, url, file);
        return error;
    }

    // Rows that a designer changed while the game runs.

    /// <summary>Lets the sender leave out what the game has already.</summary>
    [KXRPC]
    public static Boxed<long> GetXMLLastUpdate()
    {
        CheckAccess();
        return new(Volatile.Read(ref xmlLastUpdate));
    }

    /// <inheritdoc cref="BeanDictFacadeToolsV1{T}.UploadXMLAndUpdateConfigTableV1"/>
    [KXRPC]
    public static string UploadXMLAndUpdateConfigTableV1(Dictionary<string, string> xmlDict, long lastUpdate, bool force, bool createCEValue)
    {
        CheckAccess();
        return tables.Value.UploadXMLAndUpdateConfigTableV1(xmlDict, ref xmlLastUpdate, lastUpdate, force, createCEValue);
    }

    /// <inheritdoc cref="BeanDictFacadeToolsV1{T}.UploadXMLAndUpdateConfigTableV1MainThread"/>
    [KXRPC]
    public static string UploadXMLAndUpdateConfigTableV1MainThread(Dictionary<string, string> xmlDict, long lastUpdate, bool force, bool createCEValue)
    {
        CheckAccess();
        return tables.Value.UploadXMLAndUpdateConfigTableV1MainThread(xmlDict, ref xmlLastUpdate, lastUpdate, force, createCEValue);
    }
}

public static class KXEngineDbgServiceConfig
{
    /// <summary>Runs on the main thread after a developer sent new scripts.</summary>
    public static Action? LuaUploaded { get; set; }
}
