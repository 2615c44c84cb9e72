using System.Globalization;
using System.Net.NetworkInformation;

namespace KXFrameWork.Common;

public sealed class KXPlatformSupportImpl : SingletonI<KXPlatformSupportImpl, IKXPlatformSupport>, IKXPlatformSupport
{
    private string? deviceInfo;

    public string KXShortVersion => KXBasic.KXVersion;
    public string KXVersion => KXBasic.VersionLong;

    public float CurrentAllMemUse => The<IHasQuickMemInfo>.May is { } memory ? ((long)memory.UsedMemory).ToM() : CurrentMemHolder.Value;
    public float CurrentAvailableMem => The<IHasQuickMemInfo>.May is { } memory ? ((long)memory.AvailableMemory).ToM() : 0;

    public string GetDeviceInfo() => PlatformAware.EngineContext
        ? deviceInfo ??= Describe(PlatformImpl.Host.Device)
        : Solo<IHasDeviceInfo>.One?.DeviceInfo ?? "DeviceInfo_NA";

    public string GetConnectionType()
    {
        if (PlatformAware.NoEngineContext)
            return "NA";
        var connected = NetworkInterface.GetAllNetworkInterfaces()
            .Where(card => card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback)
            .ToList();
        var byCarrier = connected.All(card => card.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2);
        return connected.Count == 0 ? "NA" : byCarrier ? "MOBIL" : "WIFI";
    }

    public bool Open(string file) => ShellUtils.Open(file);

    public uint CreateProcessWaitExit(string workingFolder, string fileName, string args) =>
        ShellUtils.CreateProcessWaitExit(workingFolder, fileName, args);

    internal static string Describe(DeviceInfo device)
    {
        return string.Join(' ',
            device.GraphicsName, Gigabytes(device.GraphicsMemoryMB) + "G显存", Gigabytes(device.SystemMemoryMB) + "G内存",
            device.ProcessorType, device.ProcessorCount + "核", device.Model, device.OperatingSystem, device.Name,
            device.UniqueIdentifier, "设备信息");

        static string Gigabytes(int megabytes) => Math.Ceiling(megabytes / 1024.0).ToString("0.0", CultureInfo.InvariantCulture);
    }
}
