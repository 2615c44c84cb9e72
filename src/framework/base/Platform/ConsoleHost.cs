using System.Runtime.InteropServices;

namespace MLib;

internal sealed class ConsoleHost : IPlatformHost
{
    public static readonly ConsoleHost Instance = new();

    public PlatformKind? TargetPlatform => null;
    public bool IsEditor => false;
    public IMLibBasicSupport BasicSupport => MLibBasicSupportWin.Instance;
    public IMLibSupport Support => MLibSupportWin.Instance;

    public DeviceInfo Device { get; } = new()
    {
        Name = Environment.MachineName,
        OperatingSystem = RuntimeInformation.OSDescription,
        ProcessorType = RuntimeInformation.ProcessArchitecture.ToString(),
        ProcessorCount = Environment.ProcessorCount,
        SystemMemoryMB = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20),
    };

    public void ConsoleOut(string msg) => Console.WriteLine(msg);
}
