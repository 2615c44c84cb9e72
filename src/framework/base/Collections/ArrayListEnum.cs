using System.Collections;

namespace MLib;

/// <inheritdoc cref="CollectionExts.EnumNoGC"/>
public struct ArrayListEnum(IList list)
{
    private int index = -1;

    public readonly object? Current => list[index];

    public readonly ArrayListEnum GetEnumerator() => this;
    public bool MoveNext() => ++index < list.Count;
}
