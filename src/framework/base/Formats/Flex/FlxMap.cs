using System.Collections;
using System.Text;

namespace MLib.FlexBuffers;

/// <summary>The keys of a map, sorted by their UTF-8 bytes, and its values. Hot paths keep the bytes of the keys they ask for.</summary>
public readonly struct FlxMap : IEnumerable<KeyValuePair<string, FlxValue>>
{
    private readonly byte[] buffer;
    private readonly int offset;
    private readonly byte byteWidth;

    internal FlxMap(byte[] buffer, int offset, int length, int byteWidth) =>
        (this.buffer, this.offset, Length, this.byteWidth) = (buffer, offset, length, (byte)byteWidth);

    public int Length { get; }

    public FlxVector Keys
    {
        get
        {
            // In front of the values: where the keys are, how wide their slots are, and how many of both there are.
            var start = FlxValue.ComputeIndirectOffset(buffer, offset - 3 * byteWidth, byteWidth);
            var width = FlxValue.ReadULong(buffer, offset - 2 * byteWidth, byteWidth);
            return new(buffer, start, Length, (int)Math.Min(width, byte.MaxValue), FlxValue.Type.VectorKey);
        }
    }

    public FlxVector Values => new(buffer, offset, Length, byteWidth, FlxValue.Type.Vector);

    public FlxVectorStringEnum KeysN => KeysNCanCache(null);
    public FlxMapEnum EnumNoGC => new(Keys, Values);

    public FlxValue this[string key] =>
        KeyIndex(key) is >= 0 and var index ? ValueByIndex(index) : throw new Exception($"No key '{key}' could be found");

    /// <inheritdoc cref="FlxValue.AsStringCached"/>
    public FlxVectorStringEnum KeysNCanCache(Dictionary<int, string>? cache) => new(Keys, cache);

    public FlxValue ValueByIndex(int index) =>
        (uint)index < (uint)Length ? Values[index] : throw new Exception($"Bad Key index {index}");

    /// <summary>Where the key is, or -1.</summary>
    public int KeyIndex(string key) => KeyIndex(Encoding.UTF8.GetBytes(key));

    /// <inheritdoc cref="KeyIndex(string)"/>
    public int KeyIndex(ReadOnlySpan<byte> key)
    {
        if (Length == 0)
            return -1;
        var keys = Keys;
        var (low, high) = (0, Length - 1);
        while (low <= high)
        {
            var middle = (low + high) >>> 1;
            switch (Compare(key, keys[middle]))
            {
                case 0:
                    return middle;
                case < 0:
                    high = middle - 1;
                    break;
                default:
                    low = middle + 1;
                    break;
            }
        }
        return -1;
    }

    /// <summary>Below zero when the text comes before the key at this place, and zero when it is the key.</summary>
    public int Comp(int i, ReadOnlySpan<byte> key) => Compare(key, Keys[i]);

    /// <inheritdoc cref="Comp(int, ReadOnlySpan{byte})"/>
    public int Comp(int i, string key) => string.CompareOrdinal(key, Keys[i].AsString);

    public string ToJson() => new FlxJson(buffer, pretty: false).Write(this).ToString();

    /// <inheritdoc cref="FlxValue.ToPrettyJson"/>
    public string ToPrettyJson(string left = "", bool childrenOnly = false) =>
        FlxJson.Pretty(buffer, left, childrenOnly).Write(this, left).ToString();

    public FlxMapEnum GetEnumerator() => EnumNoGC;
    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable<KeyValuePair<string, FlxValue>>)this).GetEnumerator();

    IEnumerator<KeyValuePair<string, FlxValue>> IEnumerable<KeyValuePair<string, FlxValue>>.GetEnumerator()
    {
        foreach (var one in this)
            yield return one;
    }

    private static int Compare(ReadOnlySpan<byte> key, FlxValue stored)
    {
        // As far as they are the same: so the end of the stored key needn't be looked for.
        var rest = stored.Buffer.AsSpan(stored.IndirectOffset);
        var same = rest.CommonPrefixLength(key);
        var next = same < rest.Length ? rest[same] : 0;
        return same < key.Length ? key[same] - next : next == 0 ? 0 : -1;
    }
}

public struct FlxMapEnum(FlxVector keys, FlxVector values)
{
    private FlxVectorEnum key = new(keys);
    private FlxVectorEnum value = new(values);

    public readonly KeyValuePair<string, FlxValue> Current => new(key.Current.AsString, value.Current);
    public bool MoveNext() => key.MoveNext() && value.MoveNext();
    public readonly FlxMapEnum GetEnumerator() => this;
}
