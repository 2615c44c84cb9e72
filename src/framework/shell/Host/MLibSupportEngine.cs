/*
 * Answers the library's questions about folder, device, user and main assembly from the
 * EngineHost, and supplies the console logger used beside the real loggers. MLibSupportEngine
 * keeps the host and reads the device on each request, but copies the project folder once.
 * MLibBasicSupportEngine formats, colours and time-stamps lines before they reach EngineConsole.
 * The host's BasicSupport must be in place before MLibSupportEngine is built, because its
 * constructor may log through it.
 */
using System.Globalization;
using System.Net;
using System.Reflection;
using MLib.Files;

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

    /// <summary>
    /// An assembly set by the program wins over the process's entry assembly, which can itself be
    /// null under some hosts.
    /// </summary>
    public Assembly? MainAssembly => MainAsmHolder.MainAsmUserDefined ?? Assembly.GetEntryAssembly();
    /// <summary>
    /// A null or empty identifier gives way to the library's default, so callers receive the
    /// default instead of a blank id.
    /// </summary>
    public string DeviceIdLong => host.Device.UniqueIdentifier is { Length: > 0 } id ? id : IMLibSupport.DeviceIdLongDefault;

    /// <summary>
    /// Dividing by 1024f keeps the fraction: 6144 MB shows as 6.0G and 1536 MB as 1.5G. The
    /// invariant culture keeps the decimal point whatever the system's language.
    /// </summary>
    public string DeviceSimpleInfo => string.Create(CultureInfo.InvariantCulture,
        $"[{host.Device.Model}] {host.Device.SystemMemoryMB / 1024f:0.0}G/{host.Device.GraphicsMemoryMB / 1024f:0.0}G [{host.Device.OperatingSystem}]");

    public string ProjectRoot { get; }
    public string? TempRoot => null;

    /// <summary>
    /// In the editor, user Administrator on machine PC1 becomes "X@PC1". Elsewhere the device's
    /// name stands for the user, with spaces turned to dashes: "My Phone" gives "My-Phone".
    /// </summary>
    public string GetSysUser() => host.IsEditor
        ? $"{Environment.UserName.Replace("Administrator", "X", StringComparison.Ordinal).Replace("SYSTEM", "S", StringComparison.Ordinal)}@{Environment.MachineName}"
        : host.Device.Name.Replace(' ', '-');
}

/// <summary>Lines that come before and beside the loggers, on the engine's console.</summary>
public sealed class MLibBasicSupportEngine : IMLibBasicSupport
{
    private readonly bool isEditor;
    private readonly bool addTime;

    internal MLibBasicSupportEngine(EngineFacts facts)
    {
        isEditor = facts.IsEditor;
        addTime = Array.Exists(["_KXRuntimeOptions", "_KXRuntimeOptions2"],
            folder => facts.ProjectRoot.Sub(folder).Sub("Log_AddTimeToMini_Engine").ExistsAsFile());
        EngineConsole.Filter = LineKind.Info;
        EngineConsole.Enabled = true;
    }

    public string Name => "UN";
    /// <summary>
    /// Captured while the object is being built, so building it on a worker thread would make that
    /// worker count as the main thread.
    /// </summary>
    public int MainThreadID { get; } = Environment.CurrentManagedThreadId;
    public bool IsInMainThread => Environment.CurrentManagedThreadId == MainThreadID;
    public bool SupportRichText => isEditor || MLibBasicSupportEngineConfig.ForceRichText;
    public int FrameCount => IsInMainThread ? World.CurrentOrNull?.Time.Frame ?? -1 : -1;

    public void Info(string format, params object?[] args) =>
        EngineConsole.Info(Format(SupportRichText && format.Contains('₪') ? Colored(format.Replace("₪", "", StringComparison.Ordinal)) : format, args));

    public void Gray(string format, params object?[] args) => Info(format, args);

    /// <summary>
    /// Where tags are not shown, a trailing ₪ still tells a success from a plain Info line.
    /// </summary>
    public void Success(string format, params object?[] args) =>
        EngineConsole.Info(Format(SupportRichText ? Colored(format) : format + "₪", args));

    public void Warn(string format, params object?[] args) => EngineConsole.Warn(Format(format, args));
    public void Error(string format, params object?[] args) => EngineConsole.Error(Format(format, args));

    public void SuppressStackTrace()
    {
        EngineConsole.KeepStack(LineKind.Info, false);
        EngineConsole.KeepStack(LineKind.Warning, false);
    }

    public void TrySetServicePointConnectionLeaseTimeOut(ServicePoint servicePoint, int milliseconds) { }

    private static string Colored(string text) => $"<color=cyan>{text}</color>";

    private string Format(string format, object?[] args)
    {
        var line = LogText.Format(format, args);
        return addTime ? DateTime.Now.ToString("HH:mm:ss.fff ", CultureInfo.InvariantCulture) + line : line;
    }
}

/// <summary>
/// Read anew for each Info or Success line, so a change takes effect from the next one.
/// </summary>
public static class MLibBasicSupportEngineConfig
{
    /// <summary>Colour tags in the engine's lines outside authoring tools too.</summary>
    public static bool ForceRichText { get; set; }
}
