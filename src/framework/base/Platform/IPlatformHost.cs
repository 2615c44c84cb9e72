namespace MLib;

/// <summary>
/// What an engine tells the base library about the program and the machine. The composition root gives it to
/// <see cref="PlatformImpl.UseHost"/>; a process without one is a console program.
/// </summary>
public interface IPlatformHost
{
    /// <summary>Null for a system that has no code of its own, such as a Linux desktop.</summary>
    PlatformKind? TargetPlatform { get; }

    bool IsEditor { get; }
    IMLibBasicSupport BasicSupport { get; }
    IMLibSupport Support { get; }
    DeviceInfo Device { get; }

    /// <summary>Writes one line as it stands, without colour or lock.</summary>
    void ConsoleOut(string msg);

    /// <summary>A text that comes with the program, null when there is none of that name. For the thread that boots.</summary>
    string? PackagedText(string key) => null;
}
