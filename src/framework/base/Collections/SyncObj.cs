namespace MLib;

/// <summary>One lock for each T.</summary>
public static class SyncObj<T>
{
    public static readonly object I = new();
}
