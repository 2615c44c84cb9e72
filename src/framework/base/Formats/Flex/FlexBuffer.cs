/*
 * Writes FlexBuffers data from the leaves up, in one growing byte array. Texts, keys, blobs and
 * indirect numbers are stored when they are added, and their position goes on the stack; plain
 * numbers, booleans and null wait there themselves. StartVector gives the height of the stack, and
 * EndVector, EndMap or SortAndEndMap write what lies above it. So inner containers have to end
 * before outer ones, and offsets point backwards. Finish writes the one value left as the root and
 * copies the bytes out.
 */
using System.Buffers.Binary;
using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using Type = MLib.FlexBuffers.FlxValue.Type;

namespace MLib.FlexBuffers;

/// <summary>
/// Builds one buffer. Values go on a stack; the end of a vector or map writes those that were added since its start and
/// puts the container in their place. The last one is the root.
/// </summary>
/// <param name="size">About how many bytes there will be.</param>
public sealed class FlexBuffer(int size = 2048, FlexBuffer.Options options = FlexBuffer.ShareAll)
{
    private readonly List<StackValue> stack = [];
    private readonly Dictionary<string, StackValue> strings = [];
    private readonly Dictionary<string, StackValue> keys = [];
    private readonly Dictionary<KeyPositions, StackValue> keyVectors = [];

    /// <summary>Zero from <see cref="end"/> on, so that padding is.</summary>
    private byte[] bytes = new byte[size];
    private int end;
    private bool finished;

    public Type AddNull() => Push(StackValue.Null);
    public Type Add(long value) => Push(new(value));
    public Type Add(ulong value) => Push(new(value));
    public Type Add(double value) => Push(new(value));
    public Type Add(bool value) => Push(new(value));

    public Type Add(string value)
    {
        if (strings.TryGetValue(value, out var known))
            return Push(known);
        var length = Encoding.UTF8.GetByteCount(value);
        // The position is taken behind the length. For "hi" at the start of the buffer, the bytes
        // are 2, h, i and 0, and the text is at 1.
        var added = Begin(Type.String, length);
        Encoding.UTF8.GetBytes(value, Extend(length));
        // A zero behind the text, which isn't in the length. Extend alone does it, as the bytes
        // past end are zero.
        Extend(1);
        if (HasOption(Options.ShareStrings))
            strings.Add(value, added);
        return Push(added);
    }

    public Type Add(byte[] value)
    {
        var added = Begin(Type.Blob, value.Length);
        value.CopyTo(Extend(value.Length));
        return Push(added);
    }

    // Numbers outside their container, which then has smaller slots.
    public Type AddIndirect(long value) => AddIndirect(new StackValue(value), Type.IndirectInt);
    public Type AddIndirect(ulong value) => AddIndirect(new StackValue(value), Type.IndirectUInt);
    public Type AddIndirect(double value) => AddIndirect(new StackValue(value), Type.IndirectFloat);

    /// <summary>Each value of a map comes behind its key.</summary>
    public void AddKey(string key)
    {
        if (!keys.TryGetValue(key, out var added))
        {
            if (key.Contains('\0', StringComparison.Ordinal))
                throw new Exception("A key ends at a zero character, so it can't have one");
            // No length is written, so the zero behind the key is what ends it.
            added = new((ulong)end, BitWidth.Width8, Type.Key);
            Encoding.UTF8.GetBytes(key, Extend(Encoding.UTF8.GetByteCount(key)));
            Extend(1);
            if (HasOption(Options.ShareKeys))
                keys.Add(key, added);
        }
        Push(added);
    }

    public bool HasOption(Options option) => (options & option) == option;

    /// <summary>
    /// Ends the buffer with the root's slot, its packed type and the slot's width in bytes, so that
    /// a reader can start from the last byte. A single 7 gives 3 bytes: 7, the type and 1.
    /// </summary>
    public void FinishBuffer()
    {
        if (finished)
            throw new Exception("FlexBuffer is already finished");
        if (stack.Count != 1)
            throw new Exception("Stack needs to be exactly 1");
        var root = stack[0];
        var width = root.ElementWidth(end, 0).ByteWidth();
        Align(width);
        Write(root, width);
        Write(root.PackedType, 1);
        Write((ulong)width, 1);
        finished = true;
    }

    public byte[] Finish()
    {
        if (!finished)
            FinishBuffer();
        return bytes.AsSpan(0, end).ToArray();
    }

    /// <summary>
    /// Returns the type so that the Add methods fit the Func that AddFixedVector takes.
    /// </summary>
    private Type Push(StackValue value)
    {
        stack.Add(value);
        return value.ValueType;
    }

    private Type AddIndirect(StackValue value, Type type)
    {
        var width = value.Width.ByteWidth();
        Align(width);
        // Taken after the padding. 100000 needs 4 bytes, so with 5 bytes in use it goes to 8, and
        // end becomes 12.
        var position = end;
        Write(value, width);
        return Push(new((ulong)position, value.Width, type));
    }

    /// <summary>Writes the length of data that comes right behind it.</summary>
    private StackValue Begin(Type type, int length)
    {
        // This width goes into the packed type, since a reader steps back by it from the data to
        // find the length. A text of 300 bytes has a length of 2 bytes.
        var width = BitWidthUtil.Width((ulong)length);
        Align(width.ByteWidth());
        Write((ulong)length, width.ByteWidth());
        return new((ulong)end, width, type);
    }

    /// <summary>
    /// An offset counts from its own slot, so it is worked out only when that slot is written. A
    /// Float is held as the bits of a double, which can't be cut to 4 bytes, so it is converted
    /// first.
    /// </summary>
    private void Write(StackValue value, int width)
    {
        if (value.IsOffset)
            WriteOffset(value, width);
        else if (value.ValueType == Type.Float && width == sizeof(float))
            BinaryPrimitives.WriteSingleLittleEndian(Extend(width), (float)value.AsDouble);
        else
            Write(value.AsULong, width);
    }

    private void WriteOffset(StackValue value, int width)
    {
        // The slot starts at end, so Align has to come before. Data at 4 and a slot at 20 give 16.
        var distance = (ulong)end - value.AsULong;
        if (BitWidthUtil.Width(distance).ByteWidth() > width)
            throw new Exception("Unexpected size");
        Write(distance, width);
    }

    private void Write(ulong number, int width)
    {
        // Little-endian puts the low bytes first, so the first width bytes are enough: 300 in 2
        // bytes is 2C 01, and -1 in 1 byte is FF.
        Span<byte> little = stackalloc byte[sizeof(ulong)];
        BinaryPrimitives.WriteUInt64LittleEndian(little, number);
        little[..width].CopyTo(Extend(width));
    }

    private void Align(int width) => Extend(BitWidthUtil.PaddingSize(end, width));

    /// <summary>
    /// Reserves zeroed bytes and moves end over them. The span is for use at once: a later call may
    /// replace the array, and writes to an old span would be lost.
    /// </summary>
    private Span<byte> Extend(int count)
    {
        var start = end;
        end = checked(end + count);
        // Doubling keeps many small writes from copying the array each time. A full array of 2048
        // becomes 4096 for 10 more bytes, and 7048 for 5000 more. The double is a long, as it can
        // pass the range of int.
        if (end > bytes.Length)
            Array.Resize(ref bytes, (int)Math.Min(Math.Max(end, bytes.Length * 2L), Math.Max(end, Array.MaxLength)));
        return bytes.AsSpan(start, count);
    }

    /// <summary>What is stored once, however often it comes.</summary>
    [Flags]
    public enum Options : byte
    {
        None = 0,
        /// <summary>
        /// ShareKeyVectors builds on this: without it equal keys get different positions, and key
        /// vectors are matched by position.
        /// </summary>
        ShareKeys = 1,
        ShareStrings = 2,

        /// <summary>The keys of maps that have the same.</summary>
        ShareKeyVectors = 4,
    }

    public const Options ShareAll = Options.ShareKeys | Options.ShareStrings | Options.ShareKeyVectors;

    /// <summary>For a map as well.</summary>
    /// <returns>What the end of the container needs.</returns>
    public int StartVector() => stack.Count;

    /// <param name="typed">All elements have the same type, which is stored once.</param>
    /// <param name="fix">There are 2, 3 or 4 numbers, and their count isn't stored.</param>
    /// <returns>Where the vector is.</returns>
    public int EndVector(int start, bool typed, bool fix) =>
        Replace(start, CreateVector(start, stack.Count - start, 1, typed, fix));

    internal void AddFixedVector<T>(ReadOnlySpan<T> numbers, Func<T, Type> add)
    {
        var start = StartVector();
        foreach (var one in numbers)
            add(one);
        EndVector(start, typed: true, fix: true);
    }

    /// <summary>Sorts the keys, as look-ups need them.</summary>
    public int SortAndEndMap(int start)
    {
        if ((stack.Count - start) % 2 != 0)
            throw new Exception("The stack needs to hold key value pairs (even number of elements)");
        // Neighbours are compared first, so a map that came in order isn't sorted. Each key moves
        // with its value: b, 1, a, 2 becomes a, 2, b, 1.
        for (var i = start + 2; i < stack.Count; i += 2)
        {
            if (CompareKeys(stack[i - 2], stack[i]) <= 0)
                continue;
            // OrderBy is stable, so equal keys keep their order.
            var sorted = stack.Skip(start).Chunk(2).OrderBy(pair => pair[0], Comparer<StackValue>.Create(CompareKeys)).ToList();
            for (var pair = 0; pair < sorted.Count; pair++)
                (stack[start + 2 * pair], stack[start + 2 * pair + 1]) = (sorted[pair][0], sorted[pair][1]);
            break;
        }
        return EndMap(start);
    }

    /// <summary>For keys that were added in the order of their bytes.</summary>
    public int EndMap(int start)
    {
        // Keys are at start, start + 2 and so on, each value one behind its key. The key vector is
        // an argument, so it is written before the map, which points back to it.
        var count = (stack.Count - start) / 2;
        return Replace(start, CreateVector(start + 1, count, 2, typed: false, fix: false, KeyVector(start, count)));
    }

    private StackValue KeyVector(int start, int count)
    {
        if (!HasOption(Options.ShareKeyVectors))
            return CreateVector(start, count, 2, typed: true, fix: false);
        var positions = new ulong[count];
        for (var i = 0; i < count; i++)
            positions[i] = stack[start + 2 * i].AsULong;
        var same = new KeyPositions(positions);
        if (!keyVectors.TryGetValue(same, out var vector))
            keyVectors[same] = vector = CreateVector(start, count, 2, typed: true, fix: false);
        return vector;
    }

    private int Replace(int start, StackValue container)
    {
        stack.RemoveRange(start, stack.Count - start);
        stack.Add(container);
        return (int)container.AsULong;
    }

    /// <summary>
    /// Writes every step-th value from start to the top of the stack as one container; step is 1
    /// for a vector, and 2 for the keys or the values of a map. For 1 and 300, untyped in an empty
    /// buffer, slots are 2 bytes: the count 2, then 1 and 300, then 2 type bytes. The vector is at
    /// 2, and end is 8.
    /// </summary>
    private StackValue CreateVector(int start, int count, int step, bool typed, bool fix, StackValue? keyVector = null)
    {
        // A count that isn't stored has to follow from the type.
        fix &= typed && count > 0;
        var width = BitWidthUtil.Width((long)count);
        if (keyVector is { } given)
            width = Larger(width, given.ElementWidth(end, 0));
        // An untyped or empty vector counts as Key here, which lets it pass the check of types
        // below.
        var elementType = typed && count > 0 ? stack[start].ValueType : Type.Key;
        // In front of the elements: their count, and for a map where its keys are and how wide their slots are.
        var prefix = keyVector is null ? 1 : 3;
        for (var i = start; i < stack.Count; i += step)
        {
            width = Larger(width, stack[i].ElementWidth(end, i + prefix));
            // A typed vector stores no type for each element, so a different one couldn't be read
            // back.
            if (typed && stack[i].ValueType != elementType)
                throw new Exception($"Your typed vector is of type {elementType} but the item on index {i} is of type {stack[i].ValueType}");
        }
        if (fix ? elementType is not (Type.Int or Type.Uint or Type.Float) : !elementType.IsTypedVectorElement())
            throw new Exception("Your fixed types are not one of: Int / UInt / Float / Key");

        var slot = width.ByteWidth();
        var type = keyVector is not null ? Type.Map : typed ? elementType.ToTypedVector(fix ? count : 0) : Type.Vector;
        Align(slot);
        if (keyVector is { } keyed)
        {
            // Offset and width of the key vector come before the count, in this order: a reader
            // finds them 3 and 2 slots before the first element.
            Write(keyed, slot);
            Write((ulong)keyed.Width.ByteWidth(), slot);
        }
        if (!fix)
            Write((ulong)count, slot);
        var position = end;
        for (var i = start; i < stack.Count; i += step)
            Write(stack[i], slot);
        // One byte for each element, behind all of them, so that the slots stay aligned. A map has
        // them for its values.
        if (!typed)
            for (var i = start; i < stack.Count; i += step)
                Write(stack[i].PackedType, 1);
        return new((ulong)position, width, type);
    }

    private int CompareKeys(StackValue a, StackValue b)
    {
        if (a.ValueType != Type.Key || b.ValueType != Type.Key)
            throw new Exception($"Stack values are not keys {a} | {b}");
        // Compares unsigned bytes, with a shorter key before a longer one that begins with it: Z,
        // a, ab, b.
        return KeyBytes(a).SequenceCompareTo(KeyBytes(b));
    }

    private ReadOnlySpan<byte> KeyBytes(StackValue key) => FlxValue.KeyAt(bytes, (int)key.AsULong).Span;

    private static BitWidth Larger(BitWidth a, BitWidth b) => a > b ? a : b;

    /// <summary>Where the keys of a map are: the same for maps with the same keys.</summary>
    private readonly struct KeyPositions(ulong[] positions) : IEquatable<KeyPositions>
    {
        private readonly ulong[] positions = positions;

        public bool Equals(KeyPositions other) => positions.AsSpan().SequenceEqual(other.positions);
        public override bool Equals(object? obj) => obj is KeyPositions other && Equals(other);

        public override int GetHashCode()
        {
            var hash = new HashCode();
            foreach (var one in positions)
                hash.Add(one);
            return hash.ToHashCode();
        }
    }

    // Objects as they come: texts, numbers, and dictionaries and sequences of them.

    public Type AddDynamic(object? obj) => obj switch
    {
        null => AddNull(),
        string text => Add(text),
        bool yes => Add(yes),
        sbyte or short or int or long or byte or ushort or uint => Add(Convert.ToInt64(obj, CultureInfo.InvariantCulture)),
        ulong number => Add(number),
        double number => Add(number),
        IDictionary map => AddDynamicMap(map),
        IEnumerable sequence => AddDynamicVector(sequence),
        _ => throw new Exception($"Unexpected type of {obj}"),
    };

    /// <summary>
    /// Elements can be containers themselves, so this and AddDynamic call each other. A byte[] also
    /// comes here from AddDynamic, and becomes numbers, not a blob.
    /// </summary>
    public Type AddDynamicVector(IEnumerable sequence)
    {
        // Throws an exception that can be caught, where very deep nesting would otherwise end the
        // process.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var start = StartVector();
        foreach (var one in sequence)
            AddDynamic(one);
        // Stays true if all elements have one type that a typed vector can hold: 1 and 2 are
        // typed, 1 and a text aren't. An empty sequence is typed.
        var typed = true;
        for (var i = start; i < stack.Count; i++)
            typed &= stack[i].ValueType.IsTypedVectorElement() && stack[i].ValueType == stack[start].ValueType;
        EndVector(start, typed, fix: false);
        return Type.Vector;
    }

    public Type AddDynamicMap(IDictionary map)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        // The keys are put in the order of CompareKeys before anything is added, so EndMap can do
        // without a sort.
        var sorted = new List<(byte[] Bytes, string Key)>(map.Count);
        foreach (var one in map.Keys)
        {
            var key = one as string ?? throw new Exception($"Key {one} is not a string.");
            sorted.Add((Encoding.UTF8.GetBytes(key), key));
        }
        sorted.Sort(static (a, b) => a.Bytes.AsSpan().SequenceCompareTo(b.Bytes));
        var start = StartVector();
        foreach (var (_, key) in sorted)
        {
            AddKey(key);
            AddDynamic(map[key]);
        }
        EndMap(start);
        return Type.Map;
    }

    // Whole buffers in one call.

    public static byte[] Null() => Build(3, buffer => buffer.AddNull());
    public static byte[] SingleValue(bool value) => Build(3, buffer => buffer.Add(value));
    public static byte[] SingleValue(long value) => Build(10, buffer => buffer.Add(value));
    public static byte[] SingleValue(ulong value) => Build(10, buffer => buffer.Add(value));
    public static byte[] SingleValue(double value) => Build(10, buffer => buffer.Add(value));
    public static byte[] SingleValue(string value) => Build(value.Length + 2, buffer => buffer.Add(value));
    public static byte[] SingleValue(byte[] value) => Build(value.Length + 10, buffer => buffer.Add(value));

    /// <summary>2, 3 or 4 numbers.</summary>
    public static byte[] SingleValue(params ReadOnlySpan<long> values)
    {
        // Four numbers of 8 bytes take 32, and the root's offset, type and width 3 more.
        var buffer = new FlexBuffer(36);
        buffer.AddFixedVector(values, buffer.Add);
        return buffer.Finish();
    }

    /// <inheritdoc cref="SingleValue(ReadOnlySpan{long})"/>
    public static byte[] SingleValue(params ReadOnlySpan<ulong> values)
    {
        var buffer = new FlexBuffer(36);
        buffer.AddFixedVector(values, buffer.Add);
        return buffer.Finish();
    }

    /// <inheritdoc cref="SingleValue(ReadOnlySpan{long})"/>
    public static byte[] SingleValue(params ReadOnlySpan<double> values)
    {
        var buffer = new FlexBuffer(36);
        buffer.AddFixedVector(values, buffer.Add);
        return buffer.Finish();
    }

    /// <summary>A dictionary becomes a map, any other sequence a vector.</summary>
    public static byte[] From(IEnumerable sequence, Options options = ShareAll)
    {
        var buffer = new FlexBuffer(options: options);
        // A string is a sequence too, but becomes one text.
        buffer.AddDynamic(sequence);
        return buffer.Finish();
    }

    private static byte[] Build(int size, Action<FlexBuffer> add)
    {
        var buffer = new FlexBuffer(size);
        add(buffer);
        return buffer.Finish();
    }
}
