namespace Serialization.Tests.Model;

public class SerializerTests
{
    [Fact]
    public void WritesReadsAndCopiesWithTheDefaultModel()
    {
        using var stream = new MemoryStream();
        Serializer.Serialize<Animal>(stream, new Dog { Name = "汪" });
        Serializer.Serialize<Animal?>(stream, null);
        stream.Position = 0;
        Assert.Equal("汪", Assert.IsType<Dog>(Serializer.Deserialize<Animal>(stream)).Name);
        Assert.Equal(0, Serializer.Deserialize<int>(Stream.Null));
        Assert.IsType<Dog>(Serializer.DeepClone<Animal>(new Dog()));

        stream.Position = 0;
        var e = Assert.Throws<Exception>(() => Serializer.Deserialize<Cat>(stream));
        Assert.Equal("无法将类型[Serialization.Messages.Dog]转换为[Serialization.Messages.Cat]", e.Message);
    }

    [Fact]
    public void WritesOnlyTheUsedPartOfARegisteredBuffer()
    {
        var buffer = BufferFromPool.Rent(nameof(SerializerTests), 100, sizeSet: true);
        (buffer.Data![2], buffer.Data[3]) = (7, 8);
        (buffer.Index, buffer.Size) = (2, 2);
        object? heard = null;
        BlobFromPoolRegister.Register(buffer, "state", (_, state) => heard = state);
        var model = TypeModel.Create("blobs");
        Assert.Equal("0A020708", model.ToHex(buffer.Data));
        Assert.Equal("state", heard);
        BlobFromPoolRegister.Remove(buffer);
        Assert.True(model.ToHex(buffer.Data).Length > 200);
        buffer.Return();
    }

    [Fact]
    public void RemembersWhichNodeServesAType()
    {
        var nodes = new IProtoSerializer[] { new Int32Serializer(), new StringSerializer() };
        var index = SerIndexFactory.Get(typeof(int), nodes);
        Assert.Same(index, SerIndexFactory.Get(typeof(int), nodes));
        Assert.NotSame(index, SerIndexFactory.Get(typeof(int), [.. nodes]));
        for (var i = 0; i < 2; i++)
        {
            Assert.Same(nodes[1], index.GetSpecificSerCached(typeof(string)));
            Assert.Null(index.GetSpecificSerCached(typeof(int)));
        }
        Assert.Equal(2, index.GetSpecificSerCount);
    }
}
