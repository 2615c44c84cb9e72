/*
 * Checks DirectProtoBufTools from the caller's side: all targets and sources for one message, the
 * format that stores type names beside values, and the wait for the warm-up. The first class
 * compares the overloads with four known bytes and checks who owns a pooled buffer afterwards. The
 * second builds streams with type names, good and damaged, and resolves the names through Names.
 * The last holds a warm-up open through TestBooster, which binds itself as the booster of the
 * process.
 */
namespace Serialization.Tests.Facade;

public sealed class DirectProtoBufToolsTests : IDisposable
{
    private static readonly Cell cell = new() { Column = 3, Row = 4 };
    /// <summary>
    /// Column is field 1 (header 8) and Row is field 2 (header 16).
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
        // The bytes of 255 on either side are no part of the message; an overload that ignored
        // offset or length would read them.
        byte[] longer = [255, .. message, 255];
        using var smart = new SmartBufferEx<bool>(longer, 1, message.Length, true);
        // Two buffers, because each DeserializeAndReturnThis gives its buffer back. The plain
        // Deserialize must come first in the list below, while pooled still has its data.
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
        // After the return the caller's variable is emptied through ref, so the array can't be
        // used or returned a second time.
        Assert.Null(pooled.Data);
        Assert.Null(pooledAgain.Data);
    }

    [Fact]
    public void A_buffer_stays_with_the_caller_when_its_message_is_damaged()
    {
        // 10 announces a text, and 200 is the first byte of a length that doesn't go on.
        var pooled = Pooled([10, 200]);
        Assert.ThrowsAny<Exception>(() => DirectProtoBufTools.DeserializeAndReturnThis<Sample>(ref pooled));
        Assert.NotNull(pooled.Data);
        // After a failure the buffer still belongs to the caller, who has to return it.
        pooled.Return();
    }

    [Fact]
    public void A_failure_leaves_the_old_file_and_nothing_beside_it()
    {
        var file = Path.Combine(folder, "index");
        File.WriteAllText(file, "old");
        // A plain object has no contract, so writing fails. The old content must survive, and a
        // single file in the folder shows that no temporary one stays behind.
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
        // A component of 0 is left out: after 0801 for the first comes 18, the header of field 3,
        // with -1 in ten bytes. In the vector below, 0D and 25 are fields 1 and 4 as 32-bit
        // floats.
        Assert.Equal("080118FFFFFFFFFFFFFFFFFF01", Convert.ToHexString(DirectProtoBufTools.Serialize(new Engine.Vector3Int(1, 0, -1))));
        Assert.Equal("0D0000803F2500000040", Convert.ToHexString(DirectProtoBufTools.Serialize(new System.Numerics.Vector4(1, 0, 0, 2))));
        var turn = new Engine.Quaternion(1, 2, 3, 4);
        Assert.Equal(turn, DirectProtoBufTools.DeepClone(turn));
    }

    /// <summary>
    /// Cell already describes its members by attributes, so a list of names can't be laid over
    /// them.
    /// </summary>
    [Fact]
    public void Only_types_without_marks_can_be_added() =>
        Assert.Throws<InvalidOperationException>(() => DirectProtoBufTools.AddType(TypeModel.Create("marks"), typeof(Cell), ["Column"]));

    /// <summary>
    /// The caller owns the result and has to return it, directly or through
    /// DeserializeAndReturnThis.
    /// </summary>
    private static BufferFromPool Pooled(byte[] bytes)
    {
        var buffer = BufferFromPool.Rent("Tests", bytes.Length);
        buffer.Append(bytes);
        return buffer;
    }
}

public class NamedTypeTests
{
    private static readonly Names names = new();

    /// <summary>
    /// A dictionary begins with its key type's name behind a length byte (\r is 13), then the count
    /// as four bytes, lowest first. In the second case the key follows as a length of 2 and the
    /// message 8, 7, and a zero as an empty type name stands for the null value. A list has no
    /// count, so two nulls are just two zeros.
    /// </summary>
    [Fact]
    public void The_bytes_are_those_of_other_processes()
    {
        Assert.Equal("\rSystem.String\0\0\0\0"u8, Write(new Dictionary<string, object?>()));
        Assert.Equal("\fSystem.Int32\u0001\0\0\0\u0002\0\0\0\b\a\0"u8, Write(new Dictionary<int, object?> { [7] = null }));
        Assert.Equal([0, 0], Write(new object?[] { null, null }));
    }

    [Fact]
    public void Values_keep_their_types()
    {
        var values = new Dictionary<string, object?>
        {
            ["数"] = 1, [""] = null, ["字"] = "name", ["格"] = new Cell { Row = 1 }, ["列"] = new List<int> { 1, 2 }, ["空"] = "",
        };
        // The count tells where the dictionary ends, so the 99 behind it must be left unread in
        // the stream.
        var input = new MemoryStream([.. Write(values), 99]);
        Assert.Equal(values, DirectProtoBufTools.DeSerDictObjWithTypes<string>(input, names));
        Assert.Equal(99, input.ReadByte());

        Assert.Equal(values.Values, DirectProtoBufTools.DeSerListObjWithTypes(new MemoryStream(Write(values.Values)), names));
        // A list has no count and is read to the end of the stream; a stream that is empty from
        // the start gives null and not an empty list.
        Assert.Null(DirectProtoBufTools.DeSerListObjWithTypes(new MemoryStream(), names));
    }

    /// <summary>Without a limit this ends the process.</summary>
    [Fact]
    public void A_type_that_is_nested_endlessly_is_refused()
    {
        var name = string.Concat(Enumerable.Repeat("A`1[", 1_000_000));
        // A type travels as its text, so a string can be read as a Type. This shows that the
        // refusal below is due to the nesting and not to the way the name was written.
        Assert.Equal(typeof(Cell), DirectProtoBufTools.Deserialize<Type>(DirectProtoBufTools.Serialize(typeof(Cell).ToString())));
        Assert.Throws<ProtoException>(() => DirectProtoBufTools.Deserialize<Type>(DirectProtoBufTools.Serialize(name)));
    }

    /// <summary>
    /// The name of the key type is checked even though the dictionary has no entries.
    /// </summary>
    [Fact]
    public void Another_key_type_is_refused()
    {
        var bytes = Write(new Dictionary<int, object?>());
        var e = Assert.Throws<ProtoException>(() => DirectProtoBufTools.DeSerDictObjWithTypes<string>(new MemoryStream(bytes), names));
        Assert.Equal("DictObj的类型是System.Int32, 要DeSer的是System.String", e.Message);
    }

    /// <summary>
    /// The first three give a value's length as -1, as 2,147,483,647 and as 3, with at most two
    /// bytes behind it. The last two types do exist and Names finds them, but they must be refused
    /// as values.
    /// </summary>
    [Theory]
    [InlineData("System.Int32", "FFFFFFFF")]
    [InlineData("System.Int32", "FFFFFF7F0807")]
    [InlineData("System.Int32", "030000000807")]
    [InlineData("No.Such.Type", "00000000")]
    [InlineData("System.IO.FileInfo", "00000000")]
    [InlineData("System.Diagnostics.Process", "00000000")]
    public void Damaged_and_unwanted_values_fail(string type, string rest)
    {
        // One byte is enough for the length as long as a name has fewer than 128 characters.
        byte[] bytes = [(byte)type.Length, .. type.Select(static one => (byte)one), .. Convert.FromHexString(rest)];
        Assert.ThrowsAny<Exception>(() => DirectProtoBufTools.DeSerListObjWithTypes(new MemoryStream(bytes), names));
    }

    [Fact]
    public void A_count_alone_takes_no_memory()
    {
        // Announces 2,147,483,647 entries and brings none, so a dictionary sized by the count
        // would break the limit of 1 MiB.
        byte[] bytes = [.. "\fSystem.Int32"u8, 255, 255, 255, 127];
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.ThrowsAny<Exception>(() => DirectProtoBufTools.DeSerDictObjWithTypes<int>(new MemoryStream(bytes), names));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
    }

    private static byte[] Write<T>(Dictionary<T, object?> values) where T : notnull =>
        DirectProtoBufTools.SerWithTypesAsBFP(values, "Tests").ToArrayAndDispose();

    private static byte[] Write(System.Collections.IEnumerable values) =>
        DirectProtoBufTools.SerWithTypesAsBFP(values, "Tests").ToArrayAndDispose();

    private sealed class Names : IKnowTypesByName
    {
        /// <summary>
        /// Type.GetType finds a bare name only in the core library and the calling assembly, so the
        /// assemblies of Cell and Process are asked as well.
        /// </summary>
        public Type? LoadTypeCached(string typeName) =>
            Type.GetType(typeName) ?? typeof(Cell).Assembly.GetType(typeName) ?? typeof(System.Diagnostics.Process).Assembly.GetType(typeName);
    }
}

public class WarmUpTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Calls_wait_for_the_warm_up_and_go_on_even_if_it_fails(bool fails)
    {
        using var started = new ManualResetEventSlim();
        using var finish = new ManualResetEventSlim();
        TestBooster.One.OnWarmUp = () =>
        {
            // Work within the warm-up must not wait for that same warm-up, or started would never
            // be set and the test would hang.
            Serializer.DeepClone(new System.Numerics.Vector2(1, 2));
            started.Set();
            finish.Wait();
            if (fails)
                throw new InvalidOperationException("a sample can't be written");
        };
        var warmUp = Task.Run(DirectProtoBufTools.SafeWarmUpPB);
        // Makes sure that the call below starts while the warm-up is under way and not before it.
        started.Wait();

        var call = Task.Run(static () => DirectProtoBufTools.Serialize(7));
        // If the delay wins, the call is still waiting after 50 ms.
        Assert.NotSame(call, await Task.WhenAny(call, Task.Delay(50)));
        finish.Set();
        // Doesn't throw even in the failing case: SafeWarmUpPB keeps the exception to itself, and
        // the waiting call goes on.
        await warmUp;
        Assert.Equal([8, 7], await call);
    }
}

/// <summary>The booster of this process. It has no accessors; a test says what its warm-up does.</summary>
internal sealed class TestBooster : IDefaultProtobufBooster
{
    /// <summary>
    /// The first use of One runs the constructor, which binds the booster; from then on a test
    /// changes only OnWarmUp.
    /// </summary>
    public static readonly TestBooster One = new();

    public Action OnWarmUp { get; set; } = static () => { };

    public string Usage => "";

    private TestBooster() => Solo<IDefaultProtobufBooster>.Bind(this);

    public void Do(Booster booster) { }
    public void ResetUsage() { }
    public void ResetPoolBuffer() { }

    public void WarmUp(bool trace, out float t1, out float t2)
    {
        // The times are set before the call because OnWarmUp may throw, which then goes on to
        // whoever started the warm-up.
        t1 = t2 = 0;
        OnWarmUp();
    }
}
