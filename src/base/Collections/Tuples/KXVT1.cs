/*
 * Holds one item in a writable field; assigning the struct copies it.
 */
namespace MLib;

/// <inheritdoc cref="KXVT"/>
public struct KXVT<T1>(T1 item1)
{
    public T1 Item1 = item1;
}
