using KXFrameWork.Scut.RPC;
using KXFrameWork.XLS2XML;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Brings what a designer changed, workbooks, scripts and mods, into a running game. The game remembers when it got the
/// last of them.
/// </summary>
public sealed class Excel2GameHelper(string projectPath, IRunningGame game)
{
    private const string success = "success";
    private const string scripts = "Assets/StreamingAssets/kxframework_lua.bytes";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Excel2Game");

    private readonly FolderUpdater _XMLFolderUpdater = new(projectPath.Sub("_KXTemp/Scripts"), "xml", topFolderOnly: true);
    private readonly FolderUpdater _LUAFolderUpdater = new(projectPath.Sub("data/lua"), "lua", topFolderOnly: false);

    /// <returns>The game's answers, a line each.</returns>
    /// <param name="mainThread">Lets the game do it on its main thread.</param>
    /// <param name="force">Sends everything.</param>
    /// <param name="createCEValue">The game also makes shipped files of the rows.</param>
    /// <param name="keepLuaInManualHotpatch">The scripts stay when the game is started again.</param>
    public string Update(bool mainThread, bool force, bool createCEValue, bool keepLuaInManualHotpatch, bool luaOnly)
    {
        List<string> results = [];
        if (!luaOnly)
            results.Add(UpdateTables(mainThread, force, createCEValue));
        if (Changed(_LUAFolderUpdater, force, "GetLUALastUpdate").Count > 0)
            results.Add(UpdateScripts(force, keepLuaInManualHotpatch));
        else
            Mini.Success("LUA没有更新");
        return results.JoinByCRLF();
    }

    public string UpdateLuaOnly(bool mainThread, bool force, bool keepLuaInManualHotpatch) =>
        Update(mainThread, force, createCEValue: false, keepLuaInManualHotpatch, luaOnly: true);

    public string ClearMod()
    {
        var result = game.Call<string>("ClearAllModsRemote");
        logger.Info(result == success ? "清理MOD成功" : $"清理MOD失败: [{result}]");
        return result;
    }

    public string UpdateMod()
    {
        var mods = projectPath.Sub("QZMOD/DeployedMods.KX");
        Mini.ThrowExceptionIfDirNotExist(mods);
        var result = game.Call<string>("UploadModsRemote", new KXFastZip().Zip(mods, null));
        logger.Info(result == success ? "上传MOD成功" : $"上传MOD失败: [{result}]");
        return result;
    }

    /// <summary>Scripts are packed by their path from the folder "lua" on.</summary>
    internal string GetLuaNameInPack(string luaFile) => "/lua/" + Path.GetRelativePath(projectPath.Sub("data/lua"), luaFile).Replace('\\', '/');

    private string UpdateTables(bool mainThread, bool force, bool createCEValue)
    {
        var convertor = Solo<IConvertorHelperV1>.One ?? throw new Exception("MW程序编写错误：IConvertorHelperV1没有注册");
        convertor.Do(logger, projectPath, force, null);
        if (PlatformAware.RunInMSConsole)
            KXLogManager.Flush();
        else
            Mini.Success("本地生成XML完成\r\n");
        var files = Changed(_XMLFolderUpdater, force, "GetXMLLastUpdate")
            .ToDictionary(static file => file.ShortName(), static file => file.ReadAllText());
        return Told("配置表", game.Call<string>(
            mainThread ? "UploadXMLAndUpdateConfigTableV1MainThread" : "UploadXMLAndUpdateConfigTableV1",
            files, _XMLFolderUpdater.LastUpdate.Ticks, force, createCEValue));
    }

    private string UpdateScripts(bool force, bool keepLuaInManualHotpatch)
    {
        FolderPackUtils.PackZipAndEncryptFolder(
            !force, "Lua", "*.lua", projectPath.Sub("data/lua"), projectPath.Sub("_KXTemp/values/lua.bytes"),
            projectPath.Sub("_KXTemp/Cache/luasummary"), GetLuaNameInPack, projectPath.Sub(scripts));
        return Told("LUA", game.Call<string>(
            "UploadLUAMainThread", projectPath.Sub(scripts).ReadAllBytes(), _LUAFolderUpdater.LastUpdate.Ticks, keepLuaInManualHotpatch));
    }

    /// <summary>Since the game was told of the last ones. The folder remembers the moment of this look.</summary>
    private List<string> Changed(FolderUpdater folder, bool force, string lastUpdate)
    {
        folder.LastUpdate = force ? DateTime.MinValue : new(game.Call<Boxed<long>>(lastUpdate).Value, DateTimeKind.Utc);
        return [.. folder.GetNewFiles().Select(static file => file.FullName)];
    }

    private static string Told(string what, string result)
    {
        if (result == success)
            Mini.Success($"远程刷新{what}成功");
        else
            Mini.Error($"远程刷新{what}失败：{result}");
        return result;
    }
}
