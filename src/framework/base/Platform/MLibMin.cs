namespace MLib;

/// <summary>What works before loggers and services exist.</summary>
public static partial class MLibMin
{
    public static IMLibBasicSupport MLibBasicSupport => PlatformImpl.Host.BasicSupport;
    public static IMLibSupport MLibSupport => PlatformImpl.Host.Support;
}
