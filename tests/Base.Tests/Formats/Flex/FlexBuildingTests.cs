/*
 * Tests how FlexBuffers are built, from exact bytes up to whole object trees. Small values are
 * compared byte by byte, while random trees are written by FlexBuffer.From, read back through
 * FlxValue and compared by Same. Further tests cover the vector type that is chosen, the sharing
 * of equal content, the order of keys, and the errors for input that would give an unreadable
 * buffer. A builder is used in steps: StartVector gives a start, values are added, and an End
 * method with that start closes them before Finish.
 */
using System.Collections;
using MLib.FlexBuffers;
using static MLib.FlexBuffers.FlxValue;

namespace Formats.Tests.Flex;

public sealed class FlexBuildingTests
{
    private static string Hex(byte[] bytes) => Convert.ToHexStringLower(bytes);

    [Fact]
    public void Bytes_are_what_the_format_says()
    {
        Assert.Equal("000001", Hex(FlexBuffer.Null()));
        // A buffer ends with the type and the width of its root. Here 05 is the value, 04 is type
        // Int (1) shifted left by two with width bits 0, and 01 is the root's width in bytes.
        Assert.Equal("050401", Hex(FlexBuffer.SingleValue(5)));
        Assert.Equal("016801", Hex(FlexBuffer.SingleValue(true)));
        // 0.5 loses nothing as a 4-byte float, so it is stored in that width instead of 8 bytes.
        Assert.Equal("0000003f0e04", Hex(FlexBuffer.SingleValue(0.5)));
        Assert.Equal("02616200031401", Hex(FlexBuffer.SingleValue("ab")));
        Assert.Equal("020708026401", Hex(FlexBuffer.SingleValue([7, 8])));
        // A pair of equal type has a type of its own that tells the length, so no length byte is
        // stored before 01 02.
        Assert.Equal("0102024001", Hex(FlexBuffer.SingleValue(1, 2)));
        Assert.Equal("03010203040404062801", Hex(FlexBufferBuilder.Vector(v => { v.Add(1); v.Add(2); v.Add(3); })));
        // Offsets count back from their own position. In the key vector, 09 at position 9 leads to
        // 0, where bar starts, and 06 at position 10 leads to 4, where foo starts. The value
        // vector starts with its own way back to the keys.
        Assert.Equal("62617200666f6f00" + "020906" + "0201" + "020e0d0404" + "042401",
            Hex(FlexBufferBuilder.Map(m => { m.Add("bar", 14); m.Add("foo", 13); })));
    }

    [Fact]
    public void Whatever_is_built_reads_the_same()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            // The seed is the loop number, so a tree that fails can be made again.
            var random = new Random(seed);
            var tree = new[] { Tree(random, 4), Tree(random, 4) };
            foreach (var options in new[] { FlexBuffer.Options.None, FlexBuffer.ShareAll })
                Same(tree, FromBytes(FlexBuffer.From(tree, options)));
        }
    }

    /// <summary>
    /// Makes a random value. At depth 0 only the first seven kinds are drawn, which hold no
    /// children, so the recursion ends. Numbers are shifted by a random count to reach all widths,
    /// and long texts and lists need wider lengths and offsets. Characters run from 1 to 0xD7FF,
    /// because a zero would end a key and a lone surrogate does not survive UTF-8. The index at the
    /// front keeps the keys of a map distinct.
    /// </summary>
    private static object? Tree(Random random, int depth) => random.Next(depth > 0 ? 9 : 7) switch
    {
        0 => null,
        1 => random.Next(2) == 0,
        2 => random.NextInt64(long.MinValue, long.MaxValue) >> random.Next(64),
        3 => (ulong)random.NextInt64() << 1,
        4 => random.Next(2) == 0 ? random.NextDouble() : random.Next(100) / 4.0,
        5 => new string((char)random.Next(1, 0xD800), random.Next(5)),
        6 => new string('x', random.Next(random.Next(2) == 0 ? 10 : 100_000)),
        7 => Enumerable.Range(0, random.Next(random.Next(10) == 0 ? 300 : 6)).Select(_ => Tree(random, depth - 1)).ToArray(),
        _ => Enumerable.Range(0, random.Next(8)).DistinctBy(i => i).ToDictionary(i => $"{i}{(char)random.Next(1, 0xD800)}", _ => Tree(random, depth - 1)),
    };

    /// <summary>
    /// Compares a tree with what was read, going down by the type of the expected value. A kind
    /// added to Tree needs a case here too, since the switch checks nothing for other types.
    /// </summary>
    private static void Same(object? expected, FlxValue value)
    {
        switch (expected)
        {
            case null:
                Assert.True(value.IsNull);
                break;
            case bool yes:
                Assert.Equal(yes, value.AsBool);
                break;
            case long number:
                Assert.Equal(number, value.AsLong);
                break;
            case ulong number:
                Assert.Equal(number, value.AsULong);
                break;
            case double number:
                Assert.Equal(number, value.AsDouble);
                break;
            case string text:
                Assert.Equal(text, value.AsString);
                break;
            case IDictionary map:
                // The counts are compared first, because the loop visits only entries that were
                // read and would not notice a missing one.
                Assert.Equal(map.Count, value.AsMap.Length);
                foreach (var (key, one) in value.AsMap)
                {
                    Same(map[key], one);
                    // The same entry again, now found by the key search instead of by walking
                    // through the map.
                    Same(map[key], value[key]);
                }
                break;
            case IList list:
                Assert.Equal(list.Count, value.AsVector.Length);
                for (var i = 0; i < list.Count; i++)
                    Same(list[i], value[i]);
                break;
        }
    }

    [Fact]
    public void The_type_of_a_sequence_follows_its_elements()
    {
        // Without elements there is no type to take over, so the result is a key vector although
        // the array is of int.
        Assert.Equal(FlxValue.Type.VectorKey, FromBytes(FlexBuffer.From(Array.Empty<int>())).ValueType);
        Assert.Equal(FlxValue.Type.VectorInt, FromBytes(FlexBuffer.From(new[] { 1, 2 })).ValueType);
        Assert.Equal(FlxValue.Type.Vector, FromBytes(FlexBuffer.From(new object[] { 1, "a" })).ValueType);
        Assert.Equal(FlxValue.Type.VectorFloat4, FromBytes(FlexBuffer.SingleValue(1.0, 2, 3, 4)).ValueType);
        Assert.Equal("Unexpected type of 1", Assert.Throws<Exception>(() => FlexBuffer.From(new[] { 1f })).Message);
        Assert.Equal("Key 1 is not a string.", Assert.Throws<Exception>(() => FlexBuffer.From(new Hashtable { [1] = 1 })).Message);
    }

    [Fact]
    public void The_same_is_stored_once()
    {
        static byte[] Rows(FlexBuffer.Options options, int count) =>
            FlexBuffer.From(Enumerable.Repeat(new Dictionary<string, string> { ["a long name"] = "a long text" }, count), options);
        // With sharing, a further row costs 5 bytes for its map (way to the keys, their width,
        // length, value, type) and 2 in the outer vector (offset and type).
        Assert.Equal(7, Rows(FlexBuffer.ShareAll, 3).Length - Rows(FlexBuffer.ShareAll, 2).Length);
        // Without sharing, each row also stores the key with its closing zero (11 + 1), the text
        // with length and zero (11 + 2), and a key vector of its own (length and one offset).
        Assert.Equal(7 + 12 + 13 + 2, Rows(FlexBuffer.Options.None, 3).Length - Rows(FlexBuffer.Options.None, 2).Length);
    }

    [Fact]
    public void Keys_are_sorted_by_their_bytes()
    {
        // B is 0x42 and a is 0x61, so capitals come first. Equal keys are both kept, here in the
        // order they were added.
        var map = FromBytes(FlexBufferBuilder.Map(m => { m.Add("b", 1); m.Add("a", 2); m.Add("B", 3); m.Add("a", 4); })).AsMap;
        Assert.Equal("""{"B":3,"a":2,"a":4,"b":1}""", map.ToJson());

        var unsorted = new FlexBuffer();
        var start = unsorted.StartVector();
        unsorted.AddKey("b");
        unsorted.Add(1);
        unsorted.AddKey("a");
        unsorted.Add(2);
        // EndMap trusts the caller to have added the keys in order and leaves them as they are;
        // SortAndEndMap is the one that sorts.
        unsorted.EndMap(start);
        Assert.Equal("""{"b":1,"a":2}""", FromBytes(unsorted.Finish()).ToJson());
        // Finish may be called again and gives the same bytes, whereas FinishBuffer refuses a
        // second end.
        Assert.Equal(unsorted.Finish(), unsorted.Finish());
        Assert.Equal("FlexBuffer is already finished", Assert.Throws<Exception>(unsorted.FinishBuffer).Message);
    }

    [Fact]
    public void What_could_not_be_read_is_refused()
    {
        // Runs a build on a new buffer with a vector already opened, passes on its start, and
        // returns the message of the expected exception.
        static string Fails(Action<FlexBuffer, int> build)
        {
            var buffer = new FlexBuffer();
            return Assert.Throws<Exception>(() => build(buffer, buffer.StartVector())).Message;
        }
        Assert.Equal("Stack needs to be exactly 1", Fails((buffer, _) => buffer.FinishBuffer()));
        Assert.Equal("Unexpected length: 5", Fails((buffer, _) => new FlexBufferVectorBuilder(buffer).Add(1, 2, 3, 4, 5)));
        Assert.Equal("The stack needs to hold key value pairs (even number of elements)",
            Fails((buffer, start) => { buffer.Add(1); buffer.SortAndEndMap(start); }));
        // The first element sets the type of a typed vector, so the Bool at index 1 is the one
        // reported.
        Assert.Equal("Your typed vector is of type Int but the item on index 1 is of type Bool",
            Fails((buffer, start) => { buffer.Add(1); buffer.Add(true); buffer.EndVector(start, typed: true, fix: false); }));
        Assert.Equal("Your fixed types are not one of: Int / UInt / Float / Key",
            Fails((buffer, start) => { buffer.Add("a"); buffer.Add("b"); buffer.EndVector(start, typed: true, fix: true); }));
        Assert.Equal("A key ends at a zero character, so it can't have one", Fails((buffer, _) => buffer.AddKey("a\0b")));
        Assert.Equal(0, FromBytes(FlexBuffer.SingleValue(ReadOnlySpan<long>.Empty)).AsVector.Length);
    }
}
