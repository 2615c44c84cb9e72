/*
 * Tests reading FlexBuffers through FlxValue and its map, vector and blob views. Most tests build
 * a small buffer, open it with FromBytes and check values, lookups or JSON output. The views are
 * checked when they are used, so a wrong type, index or offset shows as an exception with a fixed
 * message. The last test damages a good buffer byte by byte to see that reading still ends in an
 * ordinary way.
 */
using System.Text;
using MLib.FlexBuffers;
using static MLib.FlexBuffers.FlxValue;

namespace Formats.Tests.Flex;

public sealed class FlexReadingTests
{
    /// <summary>
    /// Throws accepts exactly the type Exception and none derived from it, so an
    /// IndexOutOfRangeException from a missing check would fail the test.
    /// </summary>
    private static string Fails(Func<object?> read) => Assert.Throws<Exception>(read).Message;

    /// <summary>
    /// Puts the value into a vector and reads it from there, because a value stored indirectly is
    /// reached by an offset from its parent.
    /// </summary>
    private static FlxValue Root(Action<IFlexBufferVectorBuilder> add) =>
        FromBytes(FlexBufferBuilder.Vector(add))[0];

    [Fact]
    public void Numbers_are_read_as_far_as_they_fit()
    {
        // This is long.MaxValue + 1, the smallest number that fits only into ulong.
        var large = FromBytes(FlexBuffer.SingleValue(1UL << 63));
        Assert.Equal(1UL << 63, large.AsULong);
        Assert.Equal("Type Uint is not convertible to long", Fails(() => large.AsLong));
        var negative = FromBytes(FlexBuffer.SingleValue(-1L));
        Assert.Equal((-1, -1.0, true), (negative.AsInt, negative.AsDouble, negative.AsBool));
        Assert.Equal("Type Int is not convertible to ulong", Fails(() => negative.AsULong));
        // AsInt keeps the low 32 bits instead of refusing a larger number: 0x0123456789ABCDEF
        // becomes 0x89ABCDEF, which is negative as an int.
        Assert.Equal(unchecked((int)0x89ABCDEF), FromBytes(FlexBuffer.SingleValue(0x0123456789ABCDEF)).AsInt);
        Assert.Equal("Type Bool is not convertible to double", Fails(() => FromBytes(FlexBuffer.SingleValue(true)).AsDouble));
        // 0.1 needs 8 bytes to stay exact and 0.5 only 4, so both widths are read.
        Assert.Equal((0.1, 0.5), (Root(v => v.Add(0.1, indirect: true)).AsDouble, Root(v => v.Add(0.5, indirect: true)).AsDouble));
        Assert.Equal(-70_000, Root(v => v.Add(-70_000, indirect: true)).AsLong);
    }

    /// <summary>
    /// A null number means that AsIntSmart must throw: 3000000000 is above int.MaxValue and 1.5 is
    /// not whole. An empty text counts as zero for both readings.
    /// </summary>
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
        // The search must compare UTF-8 bytes, as the sorting does. The smiley starts with F0 in
        // UTF-8 and so comes after U+FFFD, which starts with EF, but as UTF-16 its first unit D83D
        // would come before it. The empty key and the chain a, ab, abc test prefixes.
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
        // These would stand before, between or after the stored keys, and abcd and 青岚谷 lengthen
        // stored ones.
        foreach (var absent in new[] { "abcd", "b", "青岚谷", "A", "~" })
            Assert.Equal(-1, map.KeyIndex(absent));
        // The result is negative when the sought key sorts before the stored one, as ab does
        // before abc.
        Assert.True(map.Comp(map.KeyIndex("abc"), "ab"u8) < 0);
        Assert.Equal("No key 'b' could be found", Fails(() => map["b"].AsString));
        // KeyIndex gives -1 for an absent key, so this index must be refused rather than used to
        // read.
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
        // Keyed by an int for the place of a text in the buffer. It belongs to one buffer, since
        // the same place in another may hold a different text.
        var cache = new Dictionary<int, string>();
        var seen = new List<string>();
        foreach (var row in rows)
        {
            foreach (var key in row.AsMap.KeysNCanCache(cache))
                seen.Add(key);
            seen.Add(row["name"].AsStringCached(cache));
        }
        Assert.Equal(["name", "沈青", "name", "沈青"], seen);
        // Assert.Same compares references: the second row must get the very string that the first
        // row put into the cache.
        Assert.Same(seen[0], seen[2]);
        Assert.Same(seen[1], seen[3]);
        Assert.Equal(2, cache.Count);
    }

    [Fact]
    public void Reading_allocates_nothing()
    {
        // Built before the measurement, so that only the reading counts.
        var bytes = FlexBufferBuilder.Map(m =>
        {
            m.Add("level", 70_000);
            m.Vector("cards", v => { v.Add(1); v.Add(2); });
        });
        Assert.Equal(0, Allocation.Of(Read));

        void Read()
        {
            // The views are used directly and the keys are u8 literals, which are spans over
            // constant data, so no string is made for the lookup. The sum is 70,000 + 1 + 2.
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
                v.Add([1, 2]);
                v.Map(_ => { });
            });
        }));
        Assert.Equal("""{"all":[null,true,1.5,-1,[1,2,3],"AQI=",{}],"text":"\\\"\/\n\u0001"}""", value.ToJson());
        var pretty = FromBytes(FlexBufferBuilder.Map(m => m.Vector("a", v => { v.Add(1); v.Map(_ => { }); })));
        Assert.Equal("-{\n-  \"a\" : [\n-    1,\n-    {\n-    }\n-  ]\n-}", pretty.ToPrettyJson("-"));
        // With childrenOnly the first line goes without the prefix, so the text can follow
        // something already on that line.
        Assert.Equal("{\n-  \"a\" : [\n-    1,\n-    {\n-    }\n-  ]\n-}", pretty.ToPrettyJson("-", childrenOnly: true));
    }

    [Fact]
    public void Views_refuse_what_they_are_not()
    {
        Assert.Equal("Invalid buffer System.Byte[]", Fails(() => FromBytes([0, 1]).AsLong));
        // The same three bytes that building a single 5 gives: value, type, width. The view calls
        // below succeed in part and fail only where the type does not fit.
        var value = FromBytes([5, 4, 1]);
        Assert.Equal(5, value.AsLong);
        Assert.Equal("Type Int is not a vector.", Fails(() => value.AsVector.Length));
        Assert.Equal("Type Int is not a map.", Fails(() => value.AsMap.Length));
        Assert.Equal("Type Int is not a blob.", Fails(() => value.AsBlob));
        Assert.Equal("Type Int is not convertible to string", Fails(() => value.AsString));
        // The upper bound in the message is not itself allowed: with one element only index 0 is
        // valid.
        Assert.Equal("Bad index 1, should be 0...1", Fails(() => FromBytes(FlexBufferBuilder.Vector(v => v.Add(1)))[1].AsLong));
        // The four bytes would be read up to the very end of the buffer, which is refused, as a
        // value has more bytes behind it.
        Assert.Equal("Bad offset", Fails(() => ReadLong([1, 2, 3, 4], 0, 4)));
        // There is room enough here, but 2 is not a multiple of the width 4.
        Assert.Equal("Bad offset", Fails(() => ReadLong(new byte[9], 2, 4)));
        Assert.Equal("Bad width 2", Fails(() => ReadDouble(new byte[9], 2, 2)));
        // The type stands above the two width bits, so 255 >> 2 gives 63, which no type has.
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
        // Mixes keys, short and long texts, an indirect number, a fixed pair, a blob and nested
        // views, so that damage can strike lengths, offsets, types and widths.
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
                // A fresh copy each time, so that a single byte differs from the good buffer.
                var damaged = good.ToArray();
                damaged[at] = (byte)to;
                // Damage may go unnoticed and still give JSON, which is accepted. If reading
                // throws, it must be a plain Exception from the reader's own checks, not one from
                // the runtime such as IndexOutOfRangeException.
                try
                {
                    FromBytes(damaged).ToJson();
                }
                catch (Exception e)
                {
                    Assert.True(e.GetType() == typeof(Exception), $"{at} {to}: {e}");
                }
            }
        // Here the buffer is cut short at each length, from empty to one byte less than whole.
        for (var length = 0; length < good.Length; length++)
            Assert.ThrowsAny<Exception>(() => FromBytes(good[..length])["name"].AsString.Length + FromBytes(good[..length])["cards"][0].AsLong);
    }
}
