namespace KXFrameWork.Interface.IOC;

/// <summary>Memory figures in bytes that are cheap to read.</summary>
public interface IHasQuickMemInfo
{
    ulong AvailableMemory { get; }
    ulong TotalMemory { get; }
    ulong UsedMemory { get; }
}
