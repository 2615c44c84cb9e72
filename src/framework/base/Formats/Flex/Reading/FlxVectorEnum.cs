/*
 * Steps through a vector for foreach, fetching an element from the vector only when Current is
 * read.
 */
namespace MLib.FlexBuffers;

public struct FlxVectorEnum(FlxVector vector)
{
    /// <summary>
    /// One ahead of the current element: 0 before the first MoveNext, Length + 1 after the end.
    /// </summary>
    private int index;

    public readonly FlxValue Current => vector[index - 1];
    public bool MoveNext() => index <= vector.Length && ++index <= vector.Length;
    public readonly FlxVectorEnum GetEnumerator() => this;
}
