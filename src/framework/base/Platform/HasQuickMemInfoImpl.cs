namespace KXFrameWork.Common;

/// <summary>What the desktop knows of memory, which is only what the program uses.</summary>
public sealed class HasQuickMemInfoImpl : SingletonI<HasQuickMemInfoImpl, IHasQuickMemInfo>, IHasQuickMemInfo
{
    public ulong AvailableMemory => 0;
    public ulong TotalMemory => 0;
    public ulong UsedMemory => Solo<IWinShell>.One!.GetProcessMemoryUsage();
}
