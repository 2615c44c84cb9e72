/*
 * Tests single nodes and short chains of them by way of a WireModel, which collects what a node
 * writes as hex and hands a reader over given hex. BoxTests sends numbers into lists and arrays,
 * DecoratorTests checks what wrappers add, drop or convert, EnumTests covers enums with and
 * without a map, and ParseableTests checks which types are accepted for their own Parse method.
 * Where a header byte is expected, the leaf sits in a TagDecorator. A reader must have taken the
 * field header before a node reads the value: callbacks of Read do that themselves, while those of
 * ReadField go straight to the value.
 */
using System.Collections;
using System.Net;

namespace Serialization.Tests.Nodes;

public class BoxTests
{
    private readonly WireModel model = new();

    /// <summary>
    /// Negative numbers are extended to 64 bits before they are cut into groups of 7, hence ten
    /// bytes even for an sbyte. The character 中 is 20013, which gives AD, 9C and 01. The negative
    /// zeros and the NaN with an extra bit are there to show that the exact bits survive.
    /// </summary>
    public static TheoryData<IProtoSerializer, object, string> Numbers => new()
    {
        { new BooleanSerializer(), true, "01" },
        { new SByteSerializer(), (sbyte)-1, "FFFFFFFFFFFFFFFFFF01" },
        { new ByteSerializer(), (byte)255, "FF01" },
        { new Int16Serializer(), (short)-2, "FEFFFFFFFFFFFFFFFF01" },
        { new UInt16Serializer(), (ushort)65535, "FFFF03" },
        { new CharSerializer(), '中', "AD9C01" },
        { new Int32Serializer(), int.MinValue, "80808080F8FFFFFFFF01" },
        { new UInt32Serializer(), uint.MaxValue, "FFFFFFFF0F" },
        { new Int64Serializer(), long.MinValue, "80808080808080808001" },
        { new UInt64Serializer(), ulong.MaxValue, "FFFFFFFFFFFFFFFFFF01" },
        { new SingleSerializer(), -0f, "00000080" },
        { new SingleSerializer(), BitConverter.Int32BitsToSingle(0x7FC00001), "0100C07F" },
        { new DoubleSerializer(), -0d, "0000000000000080" },
    };

    /// <summary>Every way that a collection may go: by pooled boxes, straight into its place, by ordinary boxes.</summary>
    [Theory]
    [MemberData(nameof(Numbers))]
    public void Fill_collections_of_numbers(IProtoSerializer leaf, object value, string bytes)
    {
        var wireType = value switch { float => WireType.Fixed32, double => WireType.Fixed64, _ => WireType.Variant };
        var node = new TagDecorator(1, wireType, strict: true, leaf);
        // The header of field 1 is 8 combined with the wire type: 08 for a variant, 09 for a
        // double and 0D for a float.
        var field = $"{8 | (int)wireType:X2}{bytes}";
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(leaf.ExpectedType))!;
        var array = Array.CreateInstance(leaf.ExpectedType, 4);
        // Seven fields are used up in order: two through a pooled list into the list, two through
        // another into the array, one appended, one filled in and one read as an ordinary box.
        model.Read(string.Concat(Enumerable.Repeat(field, 7)), reader =>
        {
            for (var i = 0; i < 2; i++)
            {
                // Copying also disposes the pooled list, so each pass needs a new one.
                var pooled = new KXPooledList("Test", 2, reader.PooledListCounter);
                for (var j = 0; j < 2; j++)
                    pooled.Add(Assert.IsType<KXBoxedInt>(Next(node, reader)));
                if (i == 0)
                    node.CopyListAndDispose(list, ref pooled);
                else
                    node.CopyArrayAndDispose(array, 1, ref pooled);
            }
            // AppendList and FillArray read just the value, so the header is taken here; Next
            // takes it by itself.
            reader.ReadFieldHeader();
            node.AppendList(list, reader, null);
            reader.ReadFieldHeader();
            node.FillArray(array, 3, reader, null);

            // With false on top of the stack the node gives out an ordinary box instead of a
            // KXBoxedInt. The entry is popped afterwards so that the stack is left as it was
            // found.
            reader.ContainerKXBoxConsumerStack.Push(false);
            Assert.Equal(Bits(value), Bits(Next(node, reader)!));
            reader.ContainerKXBoxConsumerStack.Pop();
            return 0;
        });
        // Compared by bits, because -0 equals 0 and a NaN equals a NaN with other bits. Index 0 of
        // the array is skipped, as the copy began at 1 and the last value went to 3.
        Assert.Equal([Bits(value), Bits(value), Bits(value)], list.Cast<object>().Select(Bits));
        Assert.Equal([Bits(value), Bits(value), Bits(value)], array.Cast<object>().Skip(1).Select(Bits));
        // Just the read under Push(false) may count as boxing; a second one would mean that one of
        // the quick ways had made a box.
        Assert.Equal(1, model.RunStatus.BoxedCount);
    }

    [Fact]
    public void Are_refused_where_nobody_makes_them()
    {
        IProtoSerializer node = new StringSerializer();
        Assert.Equal("MW编程错误，不支持CopyAndDispose", Assert.Throws<Exception>(() =>
        {
            var list = new KXPooledList();
            node.CopyListAndDispose(new List<string>(), ref list);
        }).Message);
        // The null reader does no harm, as the refusal comes before anything is read.
        Assert.Equal("MW编程错误，不支持FillArray-AppendList",
            Assert.Throws<Exception>(() => node.FillArray(new string[1], 0, null!, null)).Message);
    }

    private static object? Next(IProtoSerializer node, ProtoReader reader)
    {
        reader.ReadFieldHeader();
        return node.Read(null, reader);
    }

    /// <summary>Tells apart what compares as equal.</summary>
    private static object Bits(object value) => value switch
    {
        float one => BitConverter.SingleToInt32Bits(one),
        double one => BitConverter.DoubleToInt64Bits(one),
        _ => value,
    };
}

public class DecoratorTests
{
    private readonly WireModel model = new();

    private static TagDecorator Tag(IProtoSerializer leaf, int field = 1, WireType wireType = WireType.Variant) =>
        new(field, wireType, strict: false, leaf);

    [Fact]
    public void Leave_out_defaults()
    {
        // The value 3 equals the default and leaves no bytes, so the hex holds just the 5.
        var node = new DefaultValueDecorator(3, Tag(new Int32Serializer()));
        Assert.Equal("0805", model.Write(writer =>
        {
            node.Write(3, writer);
            node.Write(5, writer);
        }));
        // The default must have exactly the type of the leaf: a long 3 isn't converted to int.
        Assert.Contains("Default value is of incorrect type",
            Assert.Throws<ArgumentException>(() => new DefaultValueDecorator(3L, Tag(new Int32Serializer()))).Message);
        Assert.Throws<ArgumentNullException>("defaultValue", () => new DefaultValueDecorator(null, Tag(new Int32Serializer())));
    }

    [Theory]
    [InlineData(null, "0B0C")]
    [InlineData("", "0B0A000C")]
    [InlineData("A", "0B0A01410C")]
    public void Wrap_items_that_may_be_null(string? item, string bytes)
    {
        // The outer tag opens a group with 0B and closes it with 0C, and the string inside is
        // field 1 again. An empty group means null, while 0A00 inside it means an empty string.
        var node = Tag(new NullDecorator(Tag(new StringSerializer(), 1, WireType.String)), 1, WireType.StartGroup);
        Assert.Equal(bytes, model.Write(writer => node.Write(item!, writer)));
        Assert.Equal(item, model.ReadField(bytes, reader => node.Read(null, reader)));
        // Puts an unknown field 2 with the value 5 right after the start of the group; it must be
        // skipped without changing the item.
        Assert.Equal(item, model.ReadField(bytes.Insert(2, "1005"), reader => node.Read(null, reader)));
    }

    [Fact]
    public void Ask_whether_a_member_is_specified()
    {
        // The order of the three steps is the test: the first write is silent because the flag is
        // false, reading sets it, and the same write then gives bytes.
        var specified = false;
        var node = new MemberSpecifiedDecorator(_ => specified, (_, now) => specified = now, Tag(new Int32Serializer()));
        Assert.Equal("", model.Write(writer => node.Write(7, writer)));
        model.ReadField("0807", reader =>
        {
            // Asks for an ordinary box, so that the result can be compared with 7 directly.
            reader.ContainerKXBoxConsumerStack.Push(false);
            Assert.Equal(7, node.Read(null, reader));
            return reader.ContainerKXBoxConsumerStack.Pop();
        });
        Assert.Equal("0807", model.Write(writer => node.Write(7, writer)));
    }

    [Theory]
    [InlineData("http://a.b/%41", "0A0E687474703A2F2F612E622F253431")]
    [InlineData("c/d", "0A03632F64")]
    public void Keep_addresses_as_they_were_written(string address, string bytes)
    {
        var node = new UriDecorator(Tag(new StringSerializer(), 1, WireType.String));
        Assert.Equal(bytes, model.Write(writer => node.Write(new Uri(address, UriKind.RelativeOrAbsolute), writer)));
        // The original string is compared because a Uri may unescape %41 to A in its other forms.
        // An empty text, below, reads as null.
        Assert.Equal(address, ((Uri)model.ReadField(bytes, reader => node.Read(null, reader))!).OriginalString);
        Assert.Null(model.ReadField("0A00", reader => node.Read(null, reader)));
    }

    [Fact]
    public void Go_the_short_way_without_boxes()
    {
        // A ValueChain must give the same bytes as the boxed chain it was made from. Behind the
        // DefaultValueDecorator a 0 writes nothing, so there is nothing to read back in that case.
        IProtoSerializer[] chains =
        [
            Tag(new Int32Serializer(), wireType: WireType.SignedVariant),
            new DefaultValueDecorator(0, Tag(new Int32Serializer(), wireType: WireType.SignedVariant)),
        ];
        foreach (var chain in chains)
        {
            Assert.True(ValueChain<int>.TryCreate(chain, out var quick));
            foreach (var value in (int[])[0, -1])
            {
                var bytes = model.Write(writer => chain.Write(value, writer));
                Assert.Equal(bytes, model.Write(writer => quick.Write(value, writer)));
                if (bytes != "")
                    Assert.Equal(value, model.ReadField(bytes, quick.Read));
            }
        }
        // A chain is refused if its leaf has another type than asked for, or if it holds a node
        // without a short way, as NullDecorator here.
        Assert.False(ValueChain<long>.TryCreate(chains[0], out _));
        Assert.False(ValueChain<int>.TryCreate(new NullDecorator(chains[0]), out _));
    }
}

public class EnumTests
{
    public enum Kind
    {
        Sword = 1,
        Fist = 2,
        Palm = 2,
    }

    [Flags]
    public enum Small : byte
    {
        A = 1,
        B = 4,
    }

    public enum Signed : sbyte;

    [Flags]
    public enum Large : long;

    public enum Huge : ulong;

    private readonly WireModel model = new();

    private static EnumPair[] Map(params (int Wire, int Raw)[] pairs) =>
        [.. pairs.Select(one => new EnumPair(one.Wire, one.Raw, typeof(Kind)))];

    [Fact]
    public void Travel_as_their_mapped_numbers()
    {
        // Fist and Palm share the value 2, so a map made from the names holds the same pair twice.
        // That repetition is accepted; the clashes in Cannot_share_numbers are not.
        var node = Tag(EnumSerializer.Create(typeof(Kind), Map((10, 1), (20, 2), (20, 2))));
        Assert.Equal("0814", model.Write(writer => node.Write(Kind.Fist, writer)));
        Assert.Equal(Kind.Sword, model.ReadField("080A", reader => node.Read(null, reader)));

        // Neither direction lets a number without a mapping through. Position 1 in the second
        // message counts the header byte, which is already written when the value fails.
        var unknown = Assert.Throws<ProtoException>(() => model.ReadField("0803", reader => node.Read(null, reader)));
        Assert.EndsWith("Kind enum is mapped to the wire-value 3", unknown.Message);
        Assert.NotNull(unknown.Data["protoSource"]);
        var unmapped = Assert.Throws<ProtoException>(() => model.Write(writer => node.Write((Kind)9, writer)));
        Assert.EndsWith("Kind.9 at position 1", unmapped.Message);
    }

    /// <summary>
    /// Without a map the number itself travels, so combined flags such as 5 need no member of their
    /// own.
    /// </summary>
    [Theory]
    [InlineData((Small)5, "0805", (Small)5)]
    [InlineData((Signed)(-1), "08FFFFFFFFFFFFFFFFFF01", (Signed)(-1))]
    [InlineData((Large)(-2), "08FEFFFFFFFFFFFFFFFF01", (Large)(-2))]
    [InlineData((Huge)ulong.MaxValue, "08FFFFFFFFFFFFFFFFFF01", (Huge)ulong.MaxValue)]
    public void Travel_as_their_own_numbers_without_a_map(object value, string bytes, object read)
    {
        var node = Tag(EnumSerializer.Create(value.GetType(), null));
        Assert.Equal(bytes, model.Write(writer => node.Write(value, writer)));
        Assert.Equal(read, model.ReadField(bytes, reader => node.Read(null, reader)));
    }

    /// <summary>
    /// Seen as a signed 64-bit number, the value must fit into an int. 1UL &lt;&lt; 31 is one above
    /// int.MaxValue and fails, while ulong.MaxValue in the test above has the bits of -1 and
    /// passes.
    /// </summary>
    [Theory]
    [InlineData((Large)((1L << 40) + 1))]
    [InlineData((Huge)(1UL << 31))]
    public void Fail_when_they_are_too_wide(object value) =>
        Assert.Throws<ProtoException>(() => model.Write(writer => Tag(EnumSerializer.Create(value.GetType(), null)).Write(value, writer)));

    /// <summary>
    /// AC02 is 44 + 2 * 128 = 300, and a byte keeps 300 - 256 = 44.
    /// </summary>
    [Fact]
    public void Lose_what_their_type_cannot_hold() =>
        Assert.Equal((Small)44, model.ReadField("08AC02", reader => Tag(EnumSerializer.Create(typeof(Small), null)).Read(null, reader)));

    /// <summary>
    /// A map must be unique both ways: first the wire value 1 leads to two raw values, then the raw
    /// value 2 has two wire values.
    /// </summary>
    [Fact]
    public void Cannot_share_numbers()
    {
        Assert.Equal("Multiple enums with wire-value 1",
            Assert.Throws<ProtoException>(() => EnumSerializer.Create(typeof(Kind), Map((1, 1), (1, 2)))).Message);
        Assert.Equal("Multiple enums with deserialized-value 2",
            Assert.Throws<ProtoException>(() => EnumSerializer.Create(typeof(Kind), Map((1, 2), (2, 2)))).Message);
    }

    private static TagDecorator Tag(IProtoSerializer leaf) => new(1, WireType.Variant, strict: false, leaf);
}

public class ParseableTests
{
    public struct WithoutText
    {
        public static WithoutText Parse(string text) => new();
    }

    public class Derived : Exception
    {
        public static Exception Parse(string text) => new();
    }

    /// <summary>
    /// A type needs a static Parse that takes a string and returns the type itself, and a ToString
    /// of its own, as IPAddress has. Uri has no such Parse.
    /// </summary>
    [Theory]
    [InlineData(typeof(IPAddress), true)]
    [InlineData(typeof(WithoutText), false)]    // its text would be the name of its type
    [InlineData(typeof(Derived), false)]        // makes something else
    [InlineData(typeof(Uri), false)]
    public void Are_types_that_read_their_own_texts(Type type, bool parseable) =>
        Assert.Equal(parseable, ParseableSerializer.TryCreate(type) is not null);
}
