namespace KXFrameWork.Common;

public static class KXEngineIceTools
{
    /// <summary>The disk that holds the player's files, and how much they take.</summary>
    public static string GetPersistentDiskSizeInfo => Solo<IWinShell>.One is { SupportGetDiskSize: true } shell
        ? shell.GetDiskFolderSize(KXAppEngine.PersistentDataPath, "用户存储目录")
        : "NA";
}
