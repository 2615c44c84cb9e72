namespace K7Engine;

/// <summary>What the pool did for one class until now.</summary>
/// <param name="UnusedMemoryCount">Objects that wait to be used again.</param>
/// <param name="UsingMemoryCount">Objects that are lent.</param>
/// <param name="AddMemoryCount">Objects that the pool made.</param>
/// <param name="RemoveMemoryCount">Waiting objects that it gave up.</param>
public readonly record struct MemoryPoolInfo(
    Type Type, int UnusedMemoryCount, int UsingMemoryCount, int AcquireMemoryCount, int ReleaseMemoryCount, int AddMemoryCount, int RemoveMemoryCount);
