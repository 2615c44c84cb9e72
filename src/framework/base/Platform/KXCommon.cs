using System.Globalization;
using System.Net.NetworkInformation;

namespace KXFrameWork.Common;

/// <summary>What the program and its machine are, in texts for people.</summary>
public abstract class KXCommon : PlatformAware
{
    /// <summary>The version of this library.</summary>
    public const string CPVer = "2021-0512Tolvar多参数";

    public const string BasicFullVersion = $"MLib[{KXBasic.KXVersion} {KXBasic.VersionLong}] CrossPlatform[{CPVer}]";

    /// <summary>With a line for each part.</summary>
    public static readonly string BasicFullVersionML = BasicFullVersion.Replace("] ", "]\r\n", StringComparison.Ordinal);

    public static string FullVersion => Solo<IKnowKXDynamicVersion>.One?.KXDynamicVersion ?? BasicFullVersion;
    public static string FullVersionML => Solo<IKnowKXDynamicVersion>.One?.KXDynamicVersionML ?? BasicFullVersionML;
    public static string KXShortVersion => Platform.KXShortVersion;
    public static string KXVersion => Platform.KXVersion;
    public static string FromBoot => SharedG.FromBoot;

    private static IKXPlatformSupport Platform => The<IKXPlatformSupport>.One;

    public static string GetDeviceId() => DeviceId;
    public static string GetDeviceInfo() => Platform.GetDeviceInfo();
    public static string GetConnectionType() => Platform.GetConnectionType();
    public static bool Open(string file) => Platform.Open(file);

    public static uint CreateProcessWaitExit(string workingFolder, string fileName, string args) =>
        Platform.CreateProcessWaitExit(workingFolder, fileName, args);
}

/// <summary>Short marks that are shown beside the version, each once. For one thread.</summary>
public static class KXSpecialVersionInfo
{
    private static readonly List<string> descs = [];

    public static int Count => descs.Count;
    public static string Info => string.Join('|', descs);

    /// <summary>At the end.</summary>
    public static bool Add(string newDesc) => Insert(descs.Count, newDesc);

    /// <summary>At the front.</summary>
    public static bool Append(string d) => Insert(0, d);

    public static bool Remove(string desc) => descs.Remove(desc);
    public static bool RemoveStart(string start) => descs.RemoveAll(one => one.StartsWith(start, StringComparison.Ordinal)) > 0;

    public static void Replace(string oldDesc, string newDesc)
    {
        if (descs.IndexOf(oldDesc) is >= 0 and var index)
            descs[index] = newDesc;
        else
            descs.Add(newDesc);
    }

    public static void Reset() => descs.Clear();

    private static bool Insert(int index, string desc)
    {
        if (descs.Contains(desc))
            return false;
        descs.Insert(index, desc);
        return true;
    }
}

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

/// <summary>Marks the assemblies of the framework.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXLibAttribute(bool PrefreShared) : Attribute
{
    public bool PrefreShared { get; } = PrefreShared;
}
