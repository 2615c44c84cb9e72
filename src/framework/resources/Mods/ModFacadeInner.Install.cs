using KXFrameWork.Component;
using KXFrameWork.Rpc;
using MLib.Files;

namespace Corvane.ResourceManager.Impl;

// Mods that come as an archive. Developers may send one to a running game, if somebody bound an IModUploadCheck that allows it.
[KXService("ConfigTable")]
public static partial class ModFacadeInner
{
    private const int LongestReset = 3_600_000;

    /// <summary>What is installed with the next start.</summary>
    public static string ModsInstallFile { get; } = KXAppEngine.InTemp("ModInstall.zip");

    private static bool CanModify => The<IModUploadCheck>.May?.CanModifyMod() == true;

    /// <summary>The files of each mod are checked again when it is loaded next.</summary>
    public static void ResetMD5CacheDevOnly() => ModABManager.ForgetChecks();

    /// <summary>Puts the mods of an archive in the place of all others. When it can't be done, these stay. Before the loader starts.</summary>
    public static void InstallMods(byte[] zipped)
    {
        using var archive = new ModArchive(zipped);
        Install(archive, zipped.Length);
    }

    /// <summary>Installs what waits for it, unless there is no room: then it goes on waiting. An archive that is no good is put aside, so that it is in no later start's way.</summary>
    public static void TryInstallMods()
    {
        if (!ModsInstallFile.ExistsAsFile())
            return;
        try
        {
            InstallMods(ModsInstallFile.ReadAllBytes());
            ModsInstallFile.SafeDeleteFile();
        }
        catch (Exception e) when (FileSaveCleaner.IsDiskFullException(e))
        {
            logger.Error("MOD安装失败，存储空间不足，下次启动时重试。{0}", e.Message);
        }
        catch (Exception e)
        {
            logger.Error("MOD安装失败，原有MOD保持不变。{0}", e.Message);
            Mini.EatException(static () => File.Move(ModsInstallFile, ModsInstallFile.AddSufToFileName("_bad"), overwrite: true));
        }
    }

    [KXRPC]
    public static string ClearAllModsRemote()
    {
        if (!CanModify)
            return "MOD当前无法被清理";
        return ResetModInMainThread(static () =>
        {
            logger.Warn("删除当前所有MOD [{0}]", ModPathHelper.AllModDeployRoot);
            ModArchive.Clear();
        });
    }

    /// <summary>The game goes on with the new mods.</summary>
    [KXRPC]
    public static string UploadModsRemoteOld(byte[] zipped)
    {
        if (!CanModify)
            return "MOD当前无法上传";
        try
        {
            using var archive = new ModArchive(zipped);
            return ResetModInMainThread(() => Install(archive, zipped.Length));
        }
        catch (Exception e)
        {
            logger.Error("MOD安装失败，原有MOD保持不变。{0}", e.Message);
            return e.Message;
        }
    }

    /// <summary>The next start installs them, if the option "EnableModInstall" is on.</summary>
    [KXRPC]
    public static string UploadModsRemote(byte[] zipped)
    {
        if (!CanModify)
            return "MOD当前无法上传";
        ModsInstallFile.ReplaceBy(file => file.Write(zipped));
        MainThreadDispatcherHolder.TheOne?.Post(static () => ScreenLabel.Instance.Show("MOD上传成功，需要重启", Color.Red));
        return "success";
    }

    /// <summary>Chooses all mods, whatever was chosen before. Only from another thread.</summary>
    /// <param name="change">Runs while no mod is loaded and their files can change.</param>
    /// <returns>"success", or what went wrong.</returns>
    public static string ResetModInMainThread(Action? change = null) =>
        MainThreadAsyncRunner.Do("ModFacade4App复位", LongestReset, logger, () =>
        {
            ModFacade4App.IncludedMods = [];
            ModFacade4App.HalfRestartResourceLoader("卸载所有MOD");
            try
            {
                change?.Invoke();
            }
            finally
            {
                ModFacade4App.IncludedMods = null;
                ModFacade4App.HalfRestartResourceLoader("安装所有MOD");
            }
            return "success";
        });

    private static void Install(ModArchive archive, int size)
    {
        logger.Warn("安装MOD：删除当前所有MOD [{0}]", ModPathHelper.AllModDeployRoot);
        archive.Install();
        logger.Info("解压Mod成功, 压缩数据 {0}, 解压后 {1}", size.ToMBKBB(), ModPathHelper.AllModDeployRoot.FolderSizeG().ToMBKBB());
        MainThreadDispatcherHolder.TheOne?.Post(static () => ScreenLabel.Instance.Show("MOD安装成功", Color.Red, 5));
    }
}
