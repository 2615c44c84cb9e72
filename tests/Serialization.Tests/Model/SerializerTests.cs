/*
 * Exercises the static Serializer with the default model, and then some limits and helpers around
 * it. Registered pool buffers are written only as far as they are used, nesting is limited alike
 * for writing and reading, and an index remembers which serializer handles a type. Models made by
 * TypeModel.Create keep the later tests apart from the default one.
 */
namespace Serialization.Tests.Model;

public class SerializerTests
{
    [Fact]
    public void Writes_reads_and_copies_with_the_default_model()
    {
        using var stream = new MemoryStream();
        Serializer.Serialize<Animal>(stream, new Dog { Name = "汪" });
        // Null adds nothing to the stream, so what is read next is still the Dog.
        Serializer.Serialize<Animal?>(stream, null);
        stream.Position = 0;
        Assert.Equal("汪", Assert.IsType<Dog>(Serializer.Deserialize<Animal>(stream)).Name);
        // An empty stream gives the default value instead of an error.
        Assert.Equal(0, Serializer.Deserialize<int>(Stream.Null));
        Assert.IsType<Dog>(Serializer.DeepClone<Animal>(new Dog()));

        stream.Position = 0;
        // The bytes name a Dog by its field, so a Dog is made and then can't be handed out as a
        // Cat.
        var e = Assert.Throws<Exception>(() => Serializer.Deserialize<Cat>(stream));
        Assert.Equal("无法将类型[Serialization.Messages.Dog]转换为[Serialization.Messages.Cat]", e.Message);
    }

    [Fact]
    public void Writes_only_the_used_part_of_a_registered_buffer()
    {
        var buffer = BufferFromPool.Rent(nameof(SerializerTests), 100, sizeSet: true);
        (buffer.Data![2], buffer.Data[3]) = (7, 8);
        (buffer.Index, buffer.Size) = (2, 2);
        object? heard = null;
        BlobFromPoolRegister.Register(buffer, "state", (_, state) => heard = state);
        var model = TypeModel.Create("blobs");
        Assert.Equal("0A020708", model.ToHex(buffer.Data));
        // The callback has run by the time ToHex returns, and it received the state given to
        // Register.
        Assert.Equal("state", heard);
        BlobFromPoolRegister.Remove(buffer);
        // Without the registration the whole array is written. Its 100 bytes or more give at least
        // 200 digits, and the tag and length come on top.
        Assert.True(model.ToHex(buffer.Data).Length > 200);
        buffer.Return();
    }

    [ProtoContract]
    public class Nest
    {
        [ProtoMember(1)] public List<Nest> Inner { get; set; } = [];
        [ProtoMember(2)] public Dictionary<string, Nest> Named { get; set; } = [];
    }

    /// <summary>
    /// An entry of a dictionary is a message around the Nest, so a named level counts twice: 256
    /// levels reach the same depth as 512 in lists.
    /// </summary>
    [Theory]
    [InlineData(512, false)]
    [InlineData(256, true)]
    public void Reads_messages_as_deep_as_it_writes_them(int most, bool named)
    {
        var model = TypeModel.Create("deep");
        var deepest = Make(most);
        Assert.Equal(model.ToHex(deepest), model.ToHex(model.FromHex<Nest>(model.ToHex(deepest))));
        // One level more is refused while writing, so no message arises that couldn't be read
        // again.
        Assert.IsType<ProtoException>(Record.Exception(() => model.ToHex(Make(most + 1))));

        // Builds from the inside out: depth 0 is an empty Nest, and each round wraps the last one.
        Nest Make(int depth)
        {
            var nest = new Nest();
            for (; depth > 0; depth--)
                nest = named ? new() { Named = { ["a"] = nest } } : new() { Inner = { nest } };
            return nest;
        }
    }

    [Fact]
    public void Remembers_which_node_serves_a_type()
    {
        var nodes = new IProtoSerializer[] { new Int32Serializer(), new StringSerializer() };
        var index = SerIndexFactory.Get(typeof(int), nodes);
        Assert.Same(index, SerIndexFactory.Get(typeof(int), nodes));
        // A copy of the array with the same nodes gets its own index, so the array is compared by
        // identity.
        Assert.NotSame(index, SerIndexFactory.Get(typeof(int), [.. nodes]));
        for (var i = 0; i < 2; i++)
        {
            Assert.Same(nodes[1], index.GetSpecificSerCached(typeof(string)));
            // The index was made for int itself, for which there is no more specific node.
            Assert.Null(index.GetSpecificSerCached(typeof(int)));
        }
        // Four calls, but the second round counts no more, and that includes the null for int.
        Assert.Equal(2, index.GetSpecificSerCount);
    }
}
