/*
 * Steps through a vector as strings: FlxVectorEnum keeps the position, and Current converts its
 * element through the cache at each read.
 */
namespace MLib.FlexBuffers;

/// <param name="cache">As for <see cref="FlxValue.AsStringCached"/>.</param>
public struct FlxVectorStringEnum(FlxVector vector, Dictionary<int, string>? cache)
{
    private FlxVectorEnum values = new(vector);

    public readonly string Current => values.Current.AsStringCached(cache);
    public bool MoveNext() => values.MoveNext();
    public readonly FlxVectorStringEnum GetEnumerator() => this;
}
