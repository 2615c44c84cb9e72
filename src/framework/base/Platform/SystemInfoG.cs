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
