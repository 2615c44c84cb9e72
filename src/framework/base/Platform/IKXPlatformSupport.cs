namespace KXFrameWork.Interface.IOC;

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
