/*
 * Pins the wire format in both directions. Each row of Messages is written and compared with its
 * hex, then the same hex is read into the runtime type of the message and compared with the
 * object. One puts any type into field 1, so that a row shows the encoding of that type alone, and
 * Layouts covers the formats a member can ask for. The last theory reads the items 1 and 2 from
 * single, packed, mixed and fixed-size fields, with an empty pack and an unknown field 2 between
 * them.
 */
namespace Serialization.Tests.Model;

/// <summary>The bytes are worked out by hand from the rules of the encoding.</summary>
public class EncodingTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(EncodingTests));

    /// <summary>
    /// A plain int member of 0 is left out, but a nullable 0, a 0 in a list and the 0 of a
    /// KeyValuePair are written. The dictionary of string and int drops both the value 0 and the
    /// empty key from its entries. -1 takes ten bytes because it is widened to 64 bits.
    /// </summary>
    public static TheoryData<object, string> Messages => new()
    {
        { new One<int>(0), "" },
        { new One<int>(150), "08 9601" },
        { new One<int>(-1), "08 FFFFFFFFFFFFFFFFFF01" },
        { new One<int?>(0), "08 00" },
        { new One<string>(""), "0A 00" },
        { new One<Weather>(Weather.Rain), "08 05" },
        { new One<Sides>(Sides.Left | Sides.Right), "08 03" },
        { new One<byte[]>([1, 2]), "0A 02 0102" },
        { new One<One<int>>(new(0)), "0A 00" },
        { new One<Cell>(new() { Row = 1 }), "0A 02 1001" },
        { new One<KeyValuePair<string, int>>(new("a", 0)), "0A 05 0A0161 1000" },
        { new One<(int, string?)>((5, null)), "0A 02 0805" },
        { new One<List<int>>([0, 1]), "08 00  08 01" },
        { new One<string[]>(["a", ""]), "0A 01 61  0A 00" },
        { new One<Dictionary<string, int>>(new() { ["a"] = 0, [""] = 2 }), "0A 03 0A0161  0A 02 1002" },
        { new One<Dictionary<int, List<int>>>(new() { [0] = [7, 8] }), "0A 06 0800 1007 1008" },
        // The members of a derived type come first, each level in a field of the one below.
        { new Kitten { Name = "a", Lives = 9, Weeks = 5 }, "52 06  52 02 0805  0809  0A0161" },
        { new Layouts { ZigZag = -2, Fixed = 3, Floats = [1], Longs = [-1, 64] }, "08 03  15 03000000  1A 04 0000803F  22 03 01 8001" },
        { new Layouts { Group = new(7) }, "2B 08 07 2C" },
    };

    [Theory]
    [MemberData(nameof(Messages))]
    public void Follows_the_published_rules(object message, string hex)
    {
        var expected = hex.Replace(" ", "", StringComparison.Ordinal);
        Assert.Equal(expected, model.ToHex(message));
        Assert.Equivalent(message, model.Deserialize(new MemoryStream(Convert.FromHexString(expected)), null, message.GetType()), strict: true);
    }

    /// <summary>Any layout that fits is read, whatever the member writes.</summary>
    [Theory]
    [InlineData("08 01  08 02")]
    [InlineData("0A 02 01 02")]
    [InlineData("08 01  0A 01 02")]
    [InlineData("0A 01 01  0A 00  0D 02000000  12 03 010203")]
    public void Reads_packed_and_single_items(string hex) => Assert.Equal([1, 2], model.FromHex<One<List<int>>>(hex).Value!);

    [ProtoContract]
    public sealed class One<T>(T? value)
    {
        /// <summary>
        /// Reading creates the object through this constructor before it fills Value.
        /// </summary>
        public One() : this(default) { }

        [ProtoMember(1)] public T? Value = value;
    }

    [ProtoContract]
    public sealed class Layouts
    {
        /// <summary>
        /// ZigZag maps -2 to 3, -1 to 1 and 64 to 128, which keeps small negative numbers short.
        /// </summary>
        [ProtoMember(1, DataFormat = DataFormat.ZigZag)] public int ZigZag;
        [ProtoMember(2, DataFormat = DataFormat.FixedSize)] public int Fixed;
        [ProtoMember(3, IsPacked = true)] public float[]? Floats;
        /// <summary>
        /// Packed items share one tag and length: 1 and 128 take 01 and 8001, so the length is 3.
        /// </summary>
        [ProtoMember(4, IsPacked = true, DataFormat = DataFormat.ZigZag)] public List<long>? Longs;
        /// <summary>
        /// The tags 2B and 2C enclose a group, which therefore has no length.
        /// </summary>
        [ProtoMember(5, DataFormat = DataFormat.Group)] public One<int>? Group;
    }
}
