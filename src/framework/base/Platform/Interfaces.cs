using System.Reflection;

namespace KXFrameWork.Interface.IOC;

/// <summary>The program's folders and facts, read anew on every call.</summary>
public interface IKXApplication
{
    string ProjectRoot { get; }
    string TempFolder { get; }
    string DebugPath { get; }
    string XmlLogFolder { get; }

    /// <summary>The program's content, read only.</summary>
    string DataPath { get; }

    /// <summary>What outlives an update of the program.</summary>
    string PersistentDataPath { get; }

    string StreamingAssetsPath { get; }
    string ProductName { get; }
    string EngineVersion { get; }
    int Platform { get; }
    string PlatformShortName { get; }
    bool IsEditor { get; }
    bool Playing { get; }
    int TargetFrameRate { get; }

    /// <summary>Names the build in logs and reports.</summary>
    string AppPubSN { get; }

    /// <summary>The player's name, null until known.</summary>
    string? UserName { get; }

    /// <summary>How often the program has been started here.</summary>
    int AppRunCount { get; }
}

public interface IKXPlatformSupport
{
    string KXShortVersion { get; }
    string KXVersion { get; }
    string GetDeviceInfo();

    /// <summary>"WIFI", "MOBIL" or "NA".</summary>
    string GetConnectionType();

    bool Open(string file);
    uint CreateProcessWaitExit(string workingFolder, string fileName, string args);

    /// <summary>In megabytes.</summary>
    float CurrentAllMemUse { get; }

    /// <summary>In megabytes.</summary>
    float CurrentAvailableMem { get; }
}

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

/// <summary>Questions and messages to the part of the program that the device's system runs.</summary>
public interface IPlatformMsgManager
{
    void Init();
    ulong GetAvailableMemory();
    ulong GetTotalMemory();
    ulong GetUsedMemory();
    int GetBatteryInfo();
    int GetPhyScrrenSize();
    int GetScrrenBright();
    string GetChannelId();
    bool GetOpenAutoBright();
    bool IsAndroidEmulator();
    int GetBatteryPercent();
    void InitChannelDataSdk(string merid, string serverid, string appid, string uid);
    void SendEngineMessageToPlatform(
        int iMsgId, int iParam1, int iParam2, int iParam3, int iParam4,
        string strParam1, string strParam2, string strParam3, string strParam4);
    int GetIntFromPlatform(int iType);
    string GetNetworkType();
    long GetLongFromPlatform(int iType);
    string GetStringFromPlatform(int iType);
}

/// <summary>The one progress bar of a tool.</summary>
public interface IKXProgressBar
{
    void DisplayProgressBar(string info);

    /// <param name="progress">From 0 to 1.</param>
    void DisplayProgressBar(string title, string info, float progress);

    void ClearProgressBar();
}

/// <summary>The assemblies whose services can be called from outside.</summary>
public interface IKXServiceProvider
{
    /// <param name="reason">For the log.</param>
    void Add(string reason, params Assembly[] asms);
    void Remove(Assembly asm);
    void Replace(string reason, Assembly oldAsm, Assembly newAsm);

    /// <summary>Locked while they change.</summary>
    object SyncObj { get; }
}

/// <summary>Describes the machine to programs that run without an engine.</summary>
public interface IHasDeviceInfo
{
    string? DeviceInfo { get; }
}

/// <summary>Memory figures in bytes that are cheap to read.</summary>
public interface IHasQuickMemInfo
{
    ulong AvailableMemory { get; }
    ulong TotalMemory { get; }
    ulong UsedMemory { get; }
}

public interface IKnowMinimalDeploy
{
    /// <summary>The program was installed without the content that it can download.</summary>
    bool IsMinimalDeploy { get; }
}

/// <summary>A version text that replaces the one of the build, as after a hot update.</summary>
public interface IKnowKXDynamicVersion
{
    string KXDynamicVersion { get; }

    /// <summary>With a line for each part.</summary>
    string KXDynamicVersionML { get; }
}
