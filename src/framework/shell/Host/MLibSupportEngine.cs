using System.Globalization;
using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>The program's folder, device and user, as the engine's facts tell them.</summary>
public sealed class MLibSupportEngine : IMLibSupport
{
    private readonly EngineHost host;

    internal MLibSupportEngine(EngineHost host)
    {
        this.host = host;
        ProjectRoot = host.Facts.ProjectRoot;
        if (File.Exists(Path.Combine(ProjectRoot, "_KXRuntimeOptions", "Log_ProjectRootFound")))
            host.BasicSupport.Success($"项目可写根目录 [{ProjectRoot}]");
    }

    public Assembly? MainAssembly => MainAsmHolder.MainAsmUserDefined ?? Assembly.GetEntryAssembly();
    public string DeviceIdLong => host.Device.UniqueIdentifier is { Length: > 0 } id ? id : IMLibSupport.DeviceIdLongDefault;

    public string DeviceSimpleInfo => string.Create(CultureInfo.InvariantCulture,
        $"[{host.Device.Model}] {host.Device.SystemMemoryMB / 1024f:0.0}G/{host.Device.GraphicsMemoryMB / 1024f:0.0}G [{host.Device.OperatingSystem}]");

    public string ProjectRoot { get; }
    public string? TempRoot => null;

    public string GetSysUser() => host.IsEditor
        ? $"{Environment.UserName.Replace("Administrator", "X", StringComparison.Ordinal).Replace("SYSTEM", "S", StringComparison.Ordinal)}@{Environment.MachineName}"
        : host.Device.Name.Replace(' ', '-');
}
