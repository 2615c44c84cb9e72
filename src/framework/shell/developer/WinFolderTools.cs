using MLib.Files;

namespace ZelFramework;

/// <summary>How much room the game takes, and how much is left, for players on a desktop.</summary>
public static class WinFolderTools
{
    private static readonly string saves = KXEngineEnv.PersistentDataPath;

    public static string GameDiskInfo => Disk(KXAppEngine.DataPath, "游戏磁盘空间信息未知");
    public static string GameFolderInfo => Shell.GetFolderSize(KXAppEngine.DataPath.ParentFolder(), "游戏目录");
    public static string PersistentDiskInfo => Disk(saves, "游戏存档磁盘空间信息未知");
    public static string SaveFolderInfo => Shell.GetFolderSize(saves.Sub("Save"), "存档目录");
    public static string SaveBakFolderInfo => Shell.GetFolderSize(saves.Sub("SaveBak"), "存档备份目录");

    public static string ComplexDiskFolderInfo =>
        $"{PersistentDiskInfo}\r\n{SaveFolderInfo}, {SaveBakFolderInfo}\r\n{GameDiskInfo}\r\n{GameFolderInfo}";

    private static IWinShell Shell => The<IWinShell>.One;

    private static string Disk(string path, string unknown) => Shell.SupportGetDiskSize ? Shell.GetDiskSize(path) : unknown;
}
