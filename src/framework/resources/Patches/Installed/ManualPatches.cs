using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Files that a developer sent while the game ran. They count from the next start on.</summary>
public static class ManualPatches
{
    /// <summary>Before anything is read that they may replace.</summary>
    public static void TakeUploaded()
    {
        if (KXRuntimeOptions.Has("ManualHotPatchUpload_Disabled"))
        {
            DefaultLogger.Booter.Info("₪手工热更机制被禁用");
            return;
        }
        var upload = KXEngineEnv.PersistentDataPath.Sub("corvan_hotpatch_manual_new").CreateDir();
        var clear = PlatformAware.InTemp("_ClearHotPatchManualFolder");
        if (clear.ExistsAsFile())
        {
            upload.ClearDirectory();
            KXEngineEnv.ManualHotPatchFolder.ClearDirectory();
            clear.Delete();
            DefaultLogger.Booter.Info("₪清理手工热更目录完成");
            return;
        }
        var files = upload.GetAllFiles();
        foreach (var file in files)
            file.MoveTo(KXEngineEnv.ManualHotPatchFolder.Sub(upload.GetRelativePath(file.FullName)).CreateDirForFile(), overwrite: true);
        if (files.Length > 0)
            DefaultLogger.Booter.Info("₪手工热更复制了[{0}]个文件", files.Length);
        upload.ClearDirectory();
    }
}
