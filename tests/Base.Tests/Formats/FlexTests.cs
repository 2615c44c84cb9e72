/*
 * Checks the FlexBuffers library from both ends, and its converters from JSON, CSV and XML. The
 * reading tests build bytes, or write them by hand, and look at them through FlxValue. The
 * building tests compare exact bytes first and then read random trees back with and without
 * sharing. The converter tests show their buffers with ToJson, so a change in how ToJson writes
 * breaks them too. Messages are compared in full, which makes their wording part of what is
 * tested.
 */
using System.Collections;
using System.Text;
using MLib.FlexBuffers;
using static MLib.FlexBuffers.FlxValue;

namespace Base.Tests.Formats;

public sealed class FlexReadingTests
{
    /// <summary>
    /// Assert.Throws takes only the exact type Exception, so an IndexOutOfRangeException or another
    /// subclass fails the test. The read comes as a delegate because the getter must run inside the
    /// assertion.
    /// </summary>
    private static string Fails(Func<object?> read) => Assert.Throws<Exception>(read).Message;

    /// <summary>
    /// An indirect number lies outside its vector, whose slot holds an offset to it, so it can only
    /// be tried with a vector around it.
    /// </summary>
    private static FlxValue Root(Action<IFlexBufferVectorBuilder> add) =>
        FromBytes(FlexBufferBuilder.Vector(add))[0];

    [Fact]
    public void Numbers_are_read_as_far_as_they_fit()
    {
        var large = FromBytes(FlexBuffer.SingleValue(1UL << 63));
        Assert.Equal(1UL << 63, large.AsULong);
        Assert.Equal("Type Uint is not convertible to long", Fails(() => large.AsLong));
        var negative = FromBytes(FlexBuffer.SingleValue(-1L));
        Assert.Equal((-1, -1.0, true), (negative.AsInt, negative.AsDouble, negative.AsBool));
        Assert.Equal("Type Int is not convertible to ulong", Fails(() => negative.AsULong));
        // AsInt keeps the low 32 bits of a longer number and does not throw: 0x0123456789ABCDEF
        // gives 0x89ABCDEF, which is negative as an int.
        Assert.Equal(unchecked((int)0x89ABCDEF), FromBytes(FlexBuffer.SingleValue(0x0123456789ABCDEF)).AsInt);
        Assert.Equal("Type Bool is not convertible to double", Fails(() => FromBytes(FlexBuffer.SingleValue(true)).AsDouble));
        // 0.1 has no exact 32-bit form and 0.5 has one, so the two differ in the width they need.
        // The -70000 below is under the 16-bit minimum of -32768 and needs 32 bits.
        Assert.Equal((0.1, 0.5), (Root(v => v.Add(0.1, indirect: true)).AsDouble, Root(v => v.Add(0.5, indirect: true)).AsDouble));
        Assert.Equal(-70_000, Root(v => v.Add(-70_000, indirect: true)).AsLong);
    }

    [Theory]
    [InlineData("-12", -12, -12.0)]
    [InlineData("+7", 7, 7.0)]
    [InlineData("", 0, 0.0)]
    [InlineData("3000000000", null, 3e9)]
    [InlineData("1.5", null, 1.5)]
    public void Numbers_may_be_texts(string text, int? number, double real)
    {
        var value = FromBytes(FlexBuffer.SingleValue(text));
        if (number is null)
            Assert.ThrowsAny<Exception>(() => value.AsIntSmart);
        else
            Assert.Equal(number, value.AsIntSmart);
        Assert.Equal(real, value.AsDoubleSmart);
    }

    [Fact]
    public void Keys_are_found_whatever_their_letters()
    {
        // The keys are added unsorted, and some begin with others. U+FFFD and 😀 change places with
        // the way of comparing: in UTF-8 the byte EF comes before F0, but in UTF-16 the surrogate
        // D83D comes before FFFD. A search by chars over keys sorted by bytes could miss them.
        string[] keys = ["", "a", "ab", "abc", "Z", "é", "青", "青岚", "\uFFFD", "😀", "z"];
        var map = FromBytes(FlexBufferBuilder.Map(m =>
        {
            foreach (var key in keys)
                m.Add(key, key);
        })).AsMap;
        foreach (var key in keys)
        {
            Assert.Equal(key, map[key].AsString);
            Assert.Equal(0, map.Comp(map.KeyIndex(key), key));
        }
        foreach (var absent in new[] { "abcd", "b", "青岚谷", "A", "~" })
            Assert.Equal(-1, map.KeyIndex(absent));
        Assert.True(map.Comp(map.KeyIndex("abc"), "ab"u8) < 0);
        Assert.Equal("No key 'b' could be found", Fails(() => map["b"].AsString));
        Assert.Equal("Bad Key index -1", Fails(() => map.ValueByIndex(-1).AsString));
    }

    [Fact]
    public void Texts_of_one_place_are_read_once()
    {
        var rows = FromBytes(FlexBufferBuilder.Vector(v =>
        {
            v.Map(m => m.Add("name", "沈青"));
            v.Map(m => m.Add("name", "沈青"));
        })).AsVector;
        var cache = new Dictionary<int, string>();
        var seen = new List<string>();
        foreach (var row in rows)
        {
            foreach (var key in row.AsMap.KeysNCanCache(cache))
                seen.Add(key);
            seen.Add(row["name"].AsStringCached(cache));
        }
        Assert.Equal(["name", "沈青", "name", "沈青"], seen);
        // Same compares references: the second row must give the very strings made for the first.
        // Four reads leave two cache entries, one for the key and one for the value.
        Assert.Same(seen[0], seen[2]);
        Assert.Same(seen[1], seen[3]);
        Assert.Equal(2, cache.Count);
    }

    [Fact]
    public void Reading_allocates_nothing()
    {
        var bytes = FlexBufferBuilder.Map(m =>
        {
            m.Add("level", 70_000);
            m.Vector("cards", v => { v.Add(1); v.Add(2); });
        });
        // The buffer is built before this, so only Read is measured. It looks keys up by UTF-8
        // literals, which need no string, and ends with a ready bool: 70000 + 1 + 2 = 70003.
        Assert.Equal(0, Allocation.Of(Read));

        void Read()
        {
            var map = FromBytes(bytes).AsMap;
            var sum = map.ValueByIndex(map.KeyIndex("level"u8)).AsLong;
            foreach (var card in map.ValueByIndex(map.KeyIndex("cards"u8)).AsVector)
                sum += card.AsLong;
            Assert.True(sum == 70_003);
        }
    }

    [Fact]
    public void Values_are_shown_as_json()
    {
        var value = FromBytes(FlexBufferBuilder.Map(m =>
        {
            m.Add("text", "\\\"/\n\u0001");
            m.Vector("all", v =>
            {
                v.AddNull();
                v.Add(true);
                v.Add(1.5);
                v.Add(-1);
                v.Add(1, 2, 3);
                // This goes in as bytes, so it becomes a blob and is shown as Base64: 01 02 gives
                // AQI=.
                v.Add([1, 2]);
                v.Map(_ => { });
            });
        }));
        Assert.Equal("""{"all":[null,true,1.5,-1,[1,2,3],"AQI=",{}],"text":"\\\"\/\n\u0001"}""", value.ToJson());
        var pretty = FromBytes(FlexBufferBuilder.Map(m => m.Vector("a", v => { v.Add(1); v.Map(_ => { }); })));
        Assert.Equal("-{\n-  \"a\" : [\n-    1,\n-    {\n-    }\n-  ]\n-}", pretty.ToPrettyJson("-"));
        Assert.Equal("{\n-  \"a\" : [\n-    1,\n-    {\n-    }\n-  ]\n-}", pretty.ToPrettyJson("-", childrenOnly: true));
    }

    [Fact]
    public void Views_refuse_what_they_are_not()
    {
        Assert.Equal("Invalid buffer System.Byte[]", Fails(() => FromBytes([0, 1]).AsLong));
        // The smallest buffer has three bytes: the value 5, then 4 for the type Int in one byte (1
        // << 2 | 0), then the width of the root. The two bytes tried above are too few.
        var value = FromBytes([5, 4, 1]);
        Assert.Equal(5, value.AsLong);
        Assert.Equal("Type Int is not a vector.", Fails(() => value.AsVector.Length));
        Assert.Equal("Type Int is not a map.", Fails(() => value.AsMap.Length));
        Assert.Equal("Type Int is not a blob.", Fails(() => value.AsBlob));
        Assert.Equal("Type Int is not convertible to string", Fails(() => value.AsString));
        Assert.Equal("Bad index 1, should be 0...1", Fails(() => FromBytes(FlexBufferBuilder.Vector(v => v.Add(1)))[1].AsLong));
        // A number may not reach the end of the array: 0 + 4 is not below 4. The next one would
        // end at 6 of 9, but 2 is no multiple of its width 4. The last is aligned, but two bytes
        // are no width for a double.
        Assert.Equal("Bad offset", Fails(() => ReadLong([1, 2, 3, 4], 0, 4)));
        Assert.Equal("Bad offset", Fails(() => ReadLong(new byte[9], 2, 4)));
        Assert.Equal("Bad width 2", Fails(() => ReadDouble(new byte[9], 2, 2)));
        // 255 is 63 << 2 | 3, so the upper six bits give the type 63, which is not defined.
        Assert.Equal("Unexpected type 63", Fails(() => FromBytes([5, 255, 1]).ToJson()));
    }

    /// <summary>Vectors that hold themselves or share all their elements.</summary>
    [Theory]
    [InlineData("01 00 28 02 28 01")]
    [InlineData("02 00 00 28 28 04 28 01")]
    public void Values_in_themselves_end(string hex) =>
        Assert.Equal("Too many values in one another", Fails(() => FromBytes(Convert.FromHexString(hex.Replace(" ", ""))).ToJson()));

    [Fact]
    public void Damage_anywhere_is_an_ordinary_error()
    {
        // The map mixes ways to store: short text, a text of 300 UTF-8 bytes whose length does not
        // fit in one byte, an indirect number, a pair of doubles, a blob and nested values. Damage
        // thus meets lengths, offsets, types and widths.
        var good = FlexBufferBuilder.Map(m =>
        {
            m.Add("name", "沈青");
            m.Add("long", new string('长', 100));
            m.Add("level", 70_000, indirect: true);
            m.Add("at", 1.5, 2.5);
            m.Add("bytes", Encoding.UTF8.GetBytes("abc"));
            m.Vector("cards", v => { v.Add("a"); v.Map(one => one.Add("name", true)); });
        });
        for (var at = 0; at < good.Length; at++)
            for (var to = 0; to < 256; to++)
            {
                var damaged = good.ToArray();
                damaged[at] = (byte)to;
                try
                {
                    FromBytes(damaged).ToJson();
                }
                catch (Exception e)
                {
                    // Damage may go unnoticed, as when one letter becomes another, but what is
                    // thrown must be exactly Exception. The message gives the place and the value
                    // that bring a failure back.
                    Assert.True(e.GetType() == typeof(Exception), $"{at} {to}: {e}");
                }
            }
        for (var length = 0; length < good.Length; length++)
            Assert.ThrowsAny<Exception>(() => FromBytes(good[..length])["name"].AsString.Length + FromBytes(good[..length])["cards"][0].AsLong);
    }
}

public sealed class FlexBuildingTests
{
    private static string Hex(byte[] bytes) => Convert.ToHexStringLower(bytes);

    [Fact]
    public void Bytes_are_what_the_format_says()
    {
        Assert.Equal("000001", Hex(FlexBuffer.Null()));
        Assert.Equal("050401", Hex(FlexBuffer.SingleValue(5)));
        Assert.Equal("016801", Hex(FlexBuffer.SingleValue(true)));
        Assert.Equal("0000003f0e04", Hex(FlexBuffer.SingleValue(0.5)));
        // Length 2, the letters, a closing zero, then the root: offset 3 counts back from byte 4
        // to the first letter at byte 1, not to the length before it.
        Assert.Equal("02616200031401", Hex(FlexBuffer.SingleValue("ab")));
        Assert.Equal("020708026401", Hex(FlexBuffer.SingleValue([7, 8])));
        Assert.Equal("0102024001", Hex(FlexBuffer.SingleValue(1, 2)));
        Assert.Equal("03010203040404062801", Hex(FlexBufferBuilder.Vector(v => { v.Add(1); v.Add(2); v.Add(3); })));
        // The parts are the key texts, the sorted keys, the link to them, the values and the root.
        // Key offsets 9 and 6 count back from bytes 9 and 10 to "bar" at 0 and "foo" at 4. In 0201
        // the keys begin 2 back and are one byte wide. Then come the count, the values 14 and 13,
        // and their types.
        Assert.Equal("62617200666f6f00" + "020906" + "0201" + "020e0d0404" + "042401",
            Hex(FlexBufferBuilder.Map(m => { m.Add("bar", 14); m.Add("foo", 13); })));
    }

    [Fact]
    public void Whatever_is_built_reads_the_same()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            var random = new Random(seed);
            var tree = new[] { Tree(random, 4), Tree(random, 4) };
            foreach (var options in new[] { FlexBuffer.Options.None, FlexBuffer.ShareAll })
                Same(tree, FromBytes(FlexBuffer.From(tree, options)));
        }
    }

    /// <summary>
    /// At depth 0 the kinds 7 and 8, which nest, can't be drawn, so the tree ends. The shift
    /// spreads longs over all widths, and doubled ulongs can exceed long.MaxValue. Characters stay
    /// below 0xD800, as a lone surrogate has no UTF-8 form, and start at 1, as a key can't hold a
    /// zero. Each map key begins with its own index, so none occurs twice.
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
                Assert.Equal(map.Count, value.AsMap.Length);
                foreach (var (key, one) in value.AsMap)
                {
                    // The buffer's maps are sorted and the dictionary is not, so pairs are matched
                    // by key. The next line finds the same value by searching instead of walking.
                    Same(map[key], one);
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
        // Without elements nothing tells the type, and that the array is an int[] does not count.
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
        // Repeat gives the same dictionary again and again, so three rows minus two is the price
        // of one more row.
        static byte[] Rows(FlexBuffer.Options options, int count) =>
            FlexBuffer.From(Enumerable.Repeat(new Dictionary<string, string> { ["a long name"] = "a long text" }, count), options);
        // A further row costs five bytes for its map (link to the keys, their width, count, value,
        // type) and two in the outer vector (offset, type).
        Assert.Equal(7, Rows(FlexBuffer.ShareAll, 3).Length - Rows(FlexBuffer.ShareAll, 2).Length);
        // Unshared, it also brings the key with its zero (11 + 1), the text with length and zero
        // (11 + 2) and its own keys vector (count, one offset).
        Assert.Equal(7 + 12 + 13 + 2, Rows(FlexBuffer.Options.None, 3).Length - Rows(FlexBuffer.Options.None, 2).Length);
    }

    [Fact]
    public void Keys_are_sorted_by_their_bytes()
    {
        // "B" is 0x42 and "a" is 0x61, so capitals come first. Both values of the doubled key
        // stay, in the order they were added.
        var map = FromBytes(FlexBufferBuilder.Map(m => { m.Add("b", 1); m.Add("a", 2); m.Add("B", 3); m.Add("a", 4); })).AsMap;
        Assert.Equal("""{"B":3,"a":2,"a":4,"b":1}""", map.ToJson());

        var unsorted = new FlexBuffer();
        var start = unsorted.StartVector();
        unsorted.AddKey("b");
        unsorted.Add(1);
        unsorted.AddKey("a");
        unsorted.Add(2);
        // EndMap keeps the pairs as they were pushed, where the builder above sorts them, so the
        // order of the keys is up to the caller.
        unsorted.EndMap(start);
        Assert.Equal("""{"b":1,"a":2}""", FromBytes(unsorted.Finish()).ToJson());
        Assert.Equal(unsorted.Finish(), unsorted.Finish());
        Assert.Equal("FlexBuffer is already finished", Assert.Throws<Exception>(unsorted.FinishBuffer).Message);
    }

    [Fact]
    public void What_could_not_be_read_is_refused()
    {
        static string Fails(Action<FlexBuffer, int> build)
        {
            var buffer = new FlexBuffer();
            return Assert.Throws<Exception>(() => build(buffer, buffer.StartVector())).Message;
        }
        Assert.Equal("Stack needs to be exactly 1", Fails((buffer, _) => buffer.FinishBuffer()));
        Assert.Equal("Unexpected length: 5", Fails((buffer, _) => new FlexBufferVectorBuilder(buffer).Add(1, 2, 3, 4, 5)));
        Assert.Equal("The stack needs to hold key value pairs (even number of elements)",
            Fails((buffer, start) => { buffer.Add(1); buffer.SortAndEndMap(start); }));
        Assert.Equal("Your typed vector is of type Int but the item on index 1 is of type Bool",
            Fails((buffer, start) => { buffer.Add(1); buffer.Add(true); buffer.EndVector(start, typed: true, fix: false); }));
        Assert.Equal("Your fixed types are not one of: Int / UInt / Float / Key",
            Fails((buffer, start) => { buffer.Add("a"); buffer.Add("b"); buffer.EndVector(start, typed: true, fix: true); }));
        // Keys are stored without a length, so "a\0b" would be read back as "a".
        Assert.Equal("A key ends at a zero character, so it can't have one", Fails((buffer, _) => buffer.AddKey("a\0b")));
        Assert.Equal(0, FromBytes(FlexBuffer.SingleValue(ReadOnlySpan<long>.Empty)).AsVector.Length);
    }
}

public sealed class ConverterTests
{
    private static string Shown(byte[] buffer) => FlxValue.FromBytes(buffer).ToJson();

    /// <summary>
    /// Reading stops after the first whole value: "1 and more" gives 1, and "012" gives 0 because a
    /// number can't go on after a leading zero. Escape letters may be capitals, as in \N and
    /// \U0041.
    /// </summary>
    [Theory]
    [InlineData("""{"b" : 1, "a":2}""", """{"a":2,"b":1}""")]
    [InlineData(""" [ ] """, "[]")]
    [InlineData("{}", "{}")]
    [InlineData("012", "0")]
    [InlineData("[-15,1.5,1e3,2E-2,true,false,null]", "[-15,1.5,1000,0.02,true,false,null]")]
    [InlineData("""["\N\U0041\"\\\/\b\f\r\t","青"]""", """["\nA\"\\\/\u0008\u000c\r\t","青"]""")]
    [InlineData("1 and more", "1")]
    public void Json_becomes_a_buffer(string json, string shown) => Assert.Equal(shown, Shown(JsonToFlexBufferConverter.Convert(json)));

    [Theory]
    [InlineData("", "Incomplete message line: 0 column: 0")]
    [InlineData("  ", "Incomplete message line: 0 column: 2")]
    [InlineData("[1,]", "Unexpected character line: 0 column: 3")]
    [InlineData("[012]", "Unexpected character 1 at position line: 0 column: 2")]
    [InlineData("""{"a":1,}""", "Parser expected \" at position line: 0 column: 7")]
    [InlineData("[\r1,\r\nx]", "Unexpected character line: 2 column: 0")]
    [InlineData("[trup]", "Parser expected e at position line: 0 column: 4")]
    [InlineData("\"a\nb\"", "Unexpected character line: 0 column: 2")]
    [InlineData("\"\\u00g0\"", "Unexpected character line: 0 column: 5")]
    [InlineData("\"\\x\"", "Unexpected character line: 0 column: 2")]
    public void Wrong_json_is_refused_where_it_is(string json, string message) =>
        Assert.Equal(message, Assert.Throws<Exception>(() => JsonToFlexBufferConverter.Convert(json)).Message);

    [Fact]
    public void Json_may_not_be_nested_without_end()
    {
        // The depth has to be limited before the stack runs out, because a stack overflow can't be
        // caught in .NET and would end the whole test run.
        Assert.Throws<Exception>(() => JsonToFlexBufferConverter.Convert(new string('[', 100_000)));
        Assert.Throws<OverflowException>(() => JsonToFlexBufferConverter.Convert("12345678901234567890"));
        Assert.Equal("source", Assert.Throws<ArgumentNullException>(() => JsonToFlexBufferConverter.Convert((string)null!)).ParamName);
    }

    /// <summary>
    /// A closing line break adds no row, but an empty line is a row with one empty field. Inside
    /// quotes a doubled quote is one quote and line breaks are kept; outside them a lone \r belongs
    /// to the field.
    /// </summary>
    [Theory]
    [InlineData("", "[]")]
    [InlineData("a,b\n", """[["a","b"]]""")]
    [InlineData("a\n\nb", """[["a"],[""],["b"]]""")]
    [InlineData("a,\"b,c\"\"\r\n\",d\r\ne\rf", "[[\"a\",\"b,c\\\"\\r\\n\",\"d\"],[\"e\\rf\"]]")]
    public void Csv_becomes_rows(string csv, string shown) => Assert.Equal(shown, Shown(CsvToFlexBufferConverter.Convert(csv, ',')));

    [Fact]
    public void Xml_becomes_maps() => Assert.Equal(
        """{"children":["t",{"tagName":"e"},"d"],"k":"v","tagName":"r"}""",
        Shown(XmlToFlexBufferConverter.Convert("<r k='v'>t<!-- c --><e/><![CDATA[d]]></r>")));
}
