/*
 * Reads numbers through a TagDecorator into a list and an array by way of pooled boxes, direct
 * filling and ordinary boxes, and checks that a string node refuses the first two. A WireModel
 * turns hex into a reader, and the calls in the callback use up its fields one after another, so
 * their number and order must match the hex prepared before. Results are compared by their bits.
 */
using System.Collections;

namespace Serialization.Tests.Nodes;

public class BoxTests
{
    private readonly WireModel model = new();

    /// <summary>
    /// Small negative types show the widening to 64 bits: the short -2 becomes FE, eight times FF
    /// and 01. The floating values are written with their lowest byte first, so the sign of -0f
    /// ends up in the last one.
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
        // Strict reading needs a header that agrees with the node, so it is built from the same
        // wire type: 0D for a float, for example.
        var field = $"{8 | (int)wireType:X2}{bytes}";
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(leaf.ExpectedType))!;
        var array = Array.CreateInstance(leaf.ExpectedType, 4);
        // Two passes of two fields, then three single reads, make the 7 copies; a step added below
        // needs one more.
        model.Read(string.Concat(Enumerable.Repeat(field, 7)), reader =>
        {
            for (var i = 0; i < 2; i++)
            {
                var pooled = new KXPooledList("Test", 2, reader.PooledListCounter);
                for (var j = 0; j < 2; j++)
                    pooled.Add(Assert.IsType<KXBoxedInt>(Next(node, reader)));
                if (i == 0)
                    node.CopyListAndDispose(list, ref pooled);
                else
                    node.CopyArrayAndDispose(array, 1, ref pooled);
            }
            // Next isn't used here, because it would also read the value that AppendList has to
            // take itself.
            reader.ReadFieldHeader();
            node.AppendList(list, reader, null);
            reader.ReadFieldHeader();
            node.FillArray(array, 3, reader, null);

            // Switches this one read to an ordinary box, which is the single one that BoxedCount
            // reports at the end.
            reader.ContainerKXBoxConsumerStack.Push(false);
            Assert.Equal(Bits(value), Bits(Next(node, reader)!));
            reader.ContainerKXBoxConsumerStack.Pop();
            return 0;
        });
        Assert.Equal([Bits(value), Bits(value), Bits(value)], list.Cast<object>().Select(Bits));
        // Index 0 was left free on purpose by the offset 1, so three of the four places hold the
        // value.
        Assert.Equal([Bits(value), Bits(value), Bits(value)], array.Cast<object>().Skip(1).Select(Bits));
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
        Assert.Equal("MW编程错误，不支持FillArray-AppendList",
            Assert.Throws<Exception>(() => node.FillArray(new string[1], 0, null!, null)).Message);
    }

    /// <summary>
    /// Moves to the next field before reading; null is passed since there is no earlier value to
    /// build on.
    /// </summary>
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
