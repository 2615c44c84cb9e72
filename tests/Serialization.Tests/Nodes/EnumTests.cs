/*
 * Checks how enum values travel as variants in field 1, with a map of wire and raw numbers and
 * without one. The tests wrap the serializer from EnumSerializer.Create in Tag and send values
 * through WireModel as hex text. The enums differ in their underlying type, so that sign, width
 * and truncation are covered.
 */
namespace Serialization.Tests.Nodes;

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

    /// <summary>
    /// Wire number 20 is hex 14, so Fist becomes 0814, and 0A (10) comes back as Sword. The pair
    /// (20, 2) stands there twice, as Fist and Palm are both 2; an identical pair is no conflict.
    /// </summary>
    [Fact]
    public void Travel_as_their_mapped_numbers()
    {
        var node = Tag(EnumSerializer.Create(typeof(Kind), Map((10, 1), (20, 2), (20, 2))));
        Assert.Equal("0814", model.Write(writer => node.Write(Kind.Fist, writer)));
        Assert.Equal(Kind.Sword, model.ReadField("080A", reader => node.Read(null, reader)));

        var unknown = Assert.Throws<ProtoException>(() => model.ReadField("0803", reader => node.Read(null, reader)));
        Assert.EndsWith("Kind enum is mapped to the wire-value 3", unknown.Message);
        Assert.NotNull(unknown.Data["protoSource"]);
        var unmapped = Assert.Throws<ProtoException>(() => model.Write(writer => node.Write((Kind)9, writer)));
        Assert.EndsWith("Kind.9 at position 1", unmapped.Message);
    }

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
    /// A value must fit 32 bits with its sign: 1UL &lt;&lt; 31 is one more than int.MaxValue, while
    /// ulong.MaxValue passes above because its bits are those of -1.
    /// </summary>
    [Theory]
    [InlineData((Large)((1L << 40) + 1))]
    [InlineData((Huge)(1UL << 31))]
    public void Fail_when_they_are_too_wide(object value) =>
        Assert.Throws<ProtoException>(() => model.Write(writer => Tag(EnumSerializer.Create(value.GetType(), null)).Write(value, writer)));

    /// <summary>
    /// AC02 is 44 + 2 * 128 = 300, of which a byte keeps 300 - 256 = 44.
    /// </summary>
    [Fact]
    public void Lose_what_their_type_cannot_hold() =>
        Assert.Equal((Small)44, model.ReadField("08AC02", reader => Tag(EnumSerializer.Create(typeof(Small), null)).Read(null, reader)));

    /// <summary>
    /// A wire number must lead to one raw number, and a raw number to one wire number.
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
