/*
 * Holds two items in writable fields; changing a copy leaves the source's fields alone.
 */
namespace MLib;

/// <inheritdoc cref="KXVT"/>
public struct KXVT<T1, T2>(T1 item1, T2 item2)
{
    public T1 Item1 = item1;
    public T2 Item2 = item2;
}
