namespace MLib;

public partial struct KXPooledList
{
    /// <summary>Enumerating this to the end disposes of the list: do so once, and leave the list alone afterwards.</summary>
    public readonly EnumHelper EnumAndDispose => new(this);

    public readonly Enum GetEnumerator() => new(this, disposeAfterEnd: false);

    public readonly struct EnumHelper(KXPooledList list)
    {
        public Enum GetEnumerator() => new(list, disposeAfterEnd: true);
    }

    public struct Enum(KXPooledList list, bool disposeAfterEnd)
    {
        private int index = -1;

        public readonly object? Current => list[index];

        public bool MoveNext()
        {
            if (++index < list.length)
                return true;
            if (disposeAfterEnd)
                list.DisposeIf();
            return false;
        }
    }
}
