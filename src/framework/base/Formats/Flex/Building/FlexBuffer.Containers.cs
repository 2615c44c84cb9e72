using Type = MLib.FlexBuffers.FlxValue.Type;

namespace MLib.FlexBuffers;

public sealed partial class FlexBuffer
{
    private readonly Dictionary<KeyPositions, StackValue> keyVectors = [];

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
        for (var i = start + 2; i < stack.Count; i += 2)
        {
            if (CompareKeys(stack[i - 2], stack[i]) <= 0)
                continue;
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

    private StackValue CreateVector(int start, int count, int step, bool typed, bool fix, StackValue? keyVector = null)
    {
        // A count that isn't stored has to follow from the type.
        fix &= typed && count > 0;
        var width = BitWidthUtil.Width((long)count);
        if (keyVector is { } given)
            width = Larger(width, given.ElementWidth(end, 0));
        var elementType = typed && count > 0 ? stack[start].ValueType : Type.Key;
        // In front of the elements: their count, and for a map where its keys are and how wide their slots are.
        var prefix = keyVector is null ? 1 : 3;
        for (var i = start; i < stack.Count; i += step)
        {
            width = Larger(width, stack[i].ElementWidth(end, i + prefix));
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
            Write(keyed, slot);
            Write((ulong)keyed.Width.ByteWidth(), slot);
        }
        if (!fix)
            Write((ulong)count, slot);
        var position = end;
        for (var i = start; i < stack.Count; i += step)
            Write(stack[i], slot);
        if (!typed)
            for (var i = start; i < stack.Count; i += step)
                Write(stack[i].PackedType, 1);
        return new((ulong)position, width, type);
    }

    private int CompareKeys(StackValue a, StackValue b)
    {
        if (a.ValueType != Type.Key || b.ValueType != Type.Key)
            throw new Exception($"Stack values are not keys {a} | {b}");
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
}
