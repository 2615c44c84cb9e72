using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>A desktop whose windows belong to others: it measures folders and refuses the rest.</summary>
public sealed class WinShell : SingletonI<WinShell, IWinShell>, IWinShell
{
    public bool SupportGetDiskSize => false;
    public ulong GetProcessMemoryUsage() => 0;

    public string GetFolderSize(string path, string shortName) =>
        $"{shortName}占用 {Mini.DefaultOnException("NA", () => path.FolderSizeG().ToGMKBB())}";

    public string GetDiskFolderSize(string path, string shortName) => "磁盘剩余空间未知, " + GetFolderSize(path, shortName);
    public void ShowStopMessageBox(string title, string context) => Mini.Error("{0} {1}", title, context);

    public bool IsMyProcess(nint hWnd) => throw new NotSupportedException();
    public string GetWindowText(nint hWnd) => throw new NotSupportedException();
    public IReadOnlyList<nint> FindWindows(Func<nint, bool> filter) => throw new NotSupportedException();
    public IReadOnlyList<nint> FindWindowsWithText(string titleText) => throw new NotSupportedException();
    public IReadOnlyList<nint> FindEngineMainWindows() => throw new NotSupportedException();
    public void AppendMainWindowTitle(string title) => throw new NotSupportedException();
    public string GetDiskSize(string path) => throw new NotSupportedException();
    public bool Open(string file, string path) => throw new NotSupportedException();
    public bool Open(string file) => throw new NotSupportedException();
    public uint CreateProcessWaitExit(string dir, string command) => throw new NotSupportedException();
}

/// <summary>The desktop around the program. A system without one refuses, as not supported.</summary>
public static class ShellUtils
{
    private static IWinShell Shell => Solo<IWinShell>.One ?? throw new NotSupportedException("没有桌面服务[IWinShell]");

    public static bool Open(string file) => Shell.Open(file);
    public static bool Open(string file, string path) => Shell.Open(file, path);

    public static uint CreateProcessWaitExit(string workingFolder, string fileName, string args) =>
        Shell.CreateProcessWaitExit(workingFolder, $"\"{fileName}\" {args}");
}

public static class WinShellHolder
{
    public static void OpenIf(string file) => Solo<IWinShell>.One?.Open(file);
}
