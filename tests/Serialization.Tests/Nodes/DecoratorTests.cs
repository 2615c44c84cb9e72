/*
 * Checks wrappers around a leaf node by the hex they write and the values they read: defaults left
 * out, null items put into groups, members asked for their flag, addresses kept as text, and the
 * way without boxes. Each test builds its own chain, mostly with Tag, and runs it through the
 * WireModel. ReadField has already taken the field header when its callback runs, so the nodes
 * there start at the value.
 */
namespace Serialization.Tests.Nodes;

public class DecoratorTests
{
    private readonly WireModel model = new();

    private static TagDecorator Tag(IProtoSerializer leaf, int field = 1, WireType wireType = WireType.Variant) =>
        new(field, wireType, strict: false, leaf);

    [Fact]
    public void Leave_out_defaults()
    {
        // Writes twice into one output: 3 is the default and adds nothing, 5 adds the header 08
        // and 05.
        var node = new DefaultValueDecorator(3, Tag(new Int32Serializer()));
        Assert.Equal("0805", model.Write(writer =>
        {
            node.Write(3, writer);
            node.Write(5, writer);
        }));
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
        // Null must differ from an empty text, so the item gets a group around it: 0B0C has no
        // field inside, 0B0A000C has one of length 0.
        var node = Tag(new NullDecorator(Tag(new StringSerializer(), 1, WireType.String)), 1, WireType.StartGroup);
        Assert.Equal(bytes, model.Write(writer => node.Write(item!, writer)));
        Assert.Equal(item, model.ReadField(bytes, reader => node.Read(null, reader)));
        // With 1005 inserted, null arrives as 0B10050C: the group isn't empty, yet without a field
        // 1 the item is still null.
        Assert.Equal(item, model.ReadField(bytes.Insert(2, "1005"), reader => node.Read(null, reader)));
    }

    [Fact]
    public void Ask_whether_a_member_is_specified()
    {
        // Both lambdas share this variable, so what the read sets is what the second write asks
        // for.
        var specified = false;
        var node = new MemberSpecifiedDecorator(_ => specified, (_, now) => specified = now, Tag(new Int32Serializer()));
        Assert.Equal("", model.Write(writer => node.Write(7, writer)));
        model.ReadField("0807", reader =>
        {
            // The entry must be there before the node reads and is taken off again as the
            // callback's result.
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
        Assert.Equal(address, ((Uri)model.ReadField(bytes, reader => node.Read(null, reader))!).OriginalString);
        // A text of length 0 comes back as no address at all, not as an empty Uri.
        Assert.Null(model.ReadField("0A00", reader => node.Read(null, reader)));
    }

    [Fact]
    public void Go_the_short_way_without_boxes()
    {
        IProtoSerializer[] chains =
        [
            Tag(new Int32Serializer(), wireType: WireType.SignedVariant),
            new DefaultValueDecorator(0, Tag(new Int32Serializer(), wireType: WireType.SignedVariant)),
        ];
        foreach (var chain in chains)
        {
            // The boxed chain serves as the measure: its bytes are the expected ones for the quick
            // chain, which then has to read them back to the same value.
            Assert.True(ValueChain<int>.TryCreate(chain, out var quick));
            foreach (var value in (int[])[0, -1])
            {
                var bytes = model.Write(writer => chain.Write(value, writer));
                Assert.Equal(bytes, model.Write(writer => quick.Write(value, writer)));
                // Empty hex arises for 0 in the second chain, whose default is 0, and holds no
                // field to read.
                if (bytes != "")
                    Assert.Equal(value, model.ReadField(bytes, quick.Read));
            }
        }
        // Both refusals are reported by the return value, so a caller can fall back on the boxed
        // chain.
        Assert.False(ValueChain<long>.TryCreate(chains[0], out _));
        Assert.False(ValueChain<int>.TryCreate(new NullDecorator(chains[0]), out _));
    }
}
