namespace KXFrameWork.Interface.IOC;

/// <summary>The desktop around the program. What a system can't do is refused as not supported.</summary>
public interface IWinShell
{
    bool SupportGetDiskSize { get; }
    bool IsMyProcess(nint hWnd);
    string GetWindowText(nint hWnd);
    IReadOnlyList<nint> FindWindows(Func<nint, bool> filter);
    IReadOnlyList<nint> FindWindowsWithText(string titleText);
    IReadOnlyList<nint> FindEngineMainWindows();
    void AppendMainWindowTitle(string title);
    string GetDiskSize(string path);
    string GetFolderSize(string path, string shortName);
    string GetDiskFolderSize(string path, string shortName);
    void ShowStopMessageBox(string title, string context);
    bool Open(string file, string path);
    bool Open(string file);
    uint CreateProcessWaitExit(string dir, string command);
    ulong GetProcessMemoryUsage();
}
