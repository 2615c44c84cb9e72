/*
 * Checks that the many overloads of DirectProtoBufTools agree on one message, and what they leave
 * behind when they fail. The fixed cell and its four bytes serve as the measure for writing and
 * reading. Files go into a temporary folder made for each test and deleted by Dispose.
 */
namespace Serialization.Tests.Facade;

public sealed class DirectProtoBufToolsTests : IDisposable
{
    private static readonly Cell cell = new() { Column = 3, Row = 4 };
    /// <summary>
    /// 8 is field 1 as a varint (1 &lt;&lt; 3), followed by 3; 16 is field 2 (2 &lt;&lt; 3),
    /// followed by 4.
    /// </summary>
    private static readonly byte[] message = [8, 3, 16, 4];

    private readonly string folder = Directory.CreateTempSubdirectory("serialization-tests").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Every_way_of_writing_gives_the_same_message()
    {
        var file = Path.Combine(folder, "cell");
        var array = new byte[message.Length];
        var stream = new MemoryStream();

        DirectProtoBufTools.Serialize(cell, stream);
        DirectProtoBufTools.Serialize(cell, file);
        Assert.Equal(message.Length, DirectProtoBufTools.Serialize(cell, array));
        using var smart = DirectProtoBufTools.Serialize(cell, 16);
        using var pooled = DirectProtoBufTools.SerializeAsBufferFromPool(cell, "Tests");

        Assert.All(
            [DirectProtoBufTools.Serialize(cell), stream.ToArray(), File.ReadAllBytes(file), array, smart.GetCommonBytes(), pooled.ToArray],
            one => Assert.Equal(message, one));
    }

    [Fact]
    public void Every_way_of_reading_gives_the_same_object()
    {
        // The bytes of 255 at both ends are no part of the message, so a reader that ignores the
        // offset or the length goes wrong.
        byte[] longer = [255, .. message, 255];
        using var smart = new SmartBufferEx<bool>(longer, 1, message.Length, true);
        var pooled = Pooled(message);
        var pooledAgain = Pooled(message);

        Assert.All(
            [
                DirectProtoBufTools.Deserialize<Cell>(message), DirectProtoBufTools.Deserialize<Cell>(new MemoryStream(message)),
                DirectProtoBufTools.Deserialize<Cell>(longer, 1, message.Length), DirectProtoBufTools.Deserialize<Cell>(smart),
                DirectProtoBufTools.Deserialize(message, typeof(Cell)), DirectProtoBufTools.Deserialize(new MemoryStream(message), typeof(Cell)),
                DirectProtoBufTools.Deserialize<Cell>(pooled), DirectProtoBufTools.DeserializeAndReturnThis<Cell>(ref pooled),
                DirectProtoBufTools.DeserializeAndReturnThis(ref pooledAgain, typeof(Cell)), DirectProtoBufTools.DeepClone(cell),
            ],
            one => Assert.Equal(cell, one));
        Assert.Null(pooled.Data);
        Assert.Null(pooledAgain.Data);
    }

    [Fact]
    public void A_buffer_stays_with_the_caller_when_its_message_is_damaged()
    {
        // 10 announces field 1 with a length, and 200 has its high bit set, so the length goes on
        // in a byte that isn't there.
        var pooled = Pooled([10, 200]);
        Assert.ThrowsAny<Exception>(() => DirectProtoBufTools.DeserializeAndReturnThis<Sample>(ref pooled));
        Assert.NotNull(pooled.Data);
        // The failed call didn't return the buffer, so that is still up to the caller.
        pooled.Return();
    }

    [Fact]
    public void A_failure_leaves_the_old_file_and_nothing_beside_it()
    {
        var file = Path.Combine(folder, "index");
        File.WriteAllText(file, "old");
        // A plain object has no contract, so writing fails. The old text must survive, and no
        // half-written file may stay in the folder.
        Assert.ThrowsAny<Exception>(() => DirectProtoBufTools.Serialize(new object(), file));
        Assert.Equal("old", File.ReadAllText(file));
        Assert.Single(Directory.GetFiles(folder));
    }

    [Fact]
    public void A_message_that_does_not_fit_fails() =>
        Assert.ThrowsAny<Exception>(() => DirectProtoBufTools.Serialize(cell, new byte[message.Length - 1]));

    [Fact]
    public void Vectors_are_messages_of_their_components()
    {
        Assert.Equal("080118FFFFFFFFFFFFFFFFFF01", Convert.ToHexString(DirectProtoBufTools.Serialize(new Engine.Vector3Int(1, 0, -1))));
        Assert.Equal("0D0000803F2500000040", Convert.ToHexString(DirectProtoBufTools.Serialize(new System.Numerics.Vector4(1, 0, 0, 2))));
        var turn = new Engine.Quaternion(1, 2, 3, 4);
        Assert.Equal(turn, DirectProtoBufTools.DeepClone(turn));
    }

    [Fact]
    public void Only_types_without_marks_can_be_added() =>
        Assert.Throws<InvalidOperationException>(() => DirectProtoBufTools.AddType(TypeModel.Create("marks"), typeof(Cell), ["Column"]));

    /// <summary>
    /// Whoever calls this owns the buffer and has to give it back, with Return or through
    /// DeserializeAndReturnThis.
    /// </summary>
    private static BufferFromPool Pooled(byte[] bytes)
    {
        var buffer = BufferFromPool.Rent("Tests", bytes.Length);
        buffer.Append(bytes);
        return buffer;
    }
}
