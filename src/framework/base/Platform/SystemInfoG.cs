namespace MLib;

public static class SystemInfoG
{
    public static string deviceUniqueIdentifier => PlatformImpl.Host.Device.UniqueIdentifier;
    public static string graphicsDeviceName => PlatformImpl.Host.Device.GraphicsName;
    public static int graphicsMemorySize => PlatformImpl.Host.Device.GraphicsMemoryMB;
    public static int systemMemorySize => PlatformImpl.Host.Device.SystemMemoryMB;
    public static string processorType => PlatformImpl.Host.Device.ProcessorType;
    public static int processorCount => PlatformImpl.Host.Device.ProcessorCount;
    public static string deviceModel => PlatformImpl.Host.Device.Model;
    public static string operatingSystem => PlatformImpl.Host.Device.OperatingSystem;
    public static string deviceName => PlatformImpl.Host.Device.Name;
}

public static class DebugFileInfo
{
    /// <summary>Stack traces tell files and lines: wherever developers read them.</summary>
    public static bool Has { get; set; } = PlatformImpl.IsEditor || PlatformImpl.RunInMSConsole;
}

/// <summary>Which module this is and when it was built, in words.</summary>
public sealed class BuildInfo
{
    public string? assemblyName { get; set; }
    public string? info { get; set; }
}
