namespace MLib;

/// <summary>The systems that patch lists and reports tell apart, with the codes they use for them.</summary>
public enum PlatformKind
{
    WindowsPlayer = 2,
    IosPlayer = 8,
    Android = 11,
}
