/*
 * Checks the framing of values whose types travel by name beside them. Write turns a dictionary or
 * a sequence into bytes, and the reading calls get the values back through a Names lookup, which
 * turns a type name into a Type. Exact bytes and round trips pin the format; the other tests feed
 * hand-made or mismatched input and expect an exception.
 */
namespace Serialization.Tests.Facade;

public class NamedTypeTests
{
    private static readonly Names names = new();

    [Fact]
    public void The_bytes_are_those_of_other_processes()
    {
        // A dictionary opens with the name of its key type, after one byte for the name's length
        // (\r is 13, \f is 12), then a four-byte little-endian count. An entry is a four-byte
        // length and the key as a message, here 2 and 08 07, then the value, where a single zero
        // means null.
        Assert.Equal("\rSystem.String\0\0\0\0"u8, Write(new Dictionary<string, object?>()));
        Assert.Equal("\fSystem.Int32\u0001\0\0\0\u0002\0\0\0\b\a\0"u8, Write(new Dictionary<int, object?> { [7] = null }));
        // A list has no header and no count, so two nulls are just two zero bytes.
        Assert.Equal([0, 0], Write(new object?[] { null, null }));
    }

    [Fact]
    public void Values_keep_their_types()
    {
        var values = new Dictionary<string, object?>
        {
            ["数"] = 1, [""] = null, ["字"] = "name", ["格"] = new Cell { Row = 1 }, ["列"] = new List<int> { 1, 2 }, ["空"] = "",
        };
        // The extra 99 must stay in the stream: a dictionary carries its count, so reading stops
        // after the last entry.
        var input = new MemoryStream([.. Write(values), 99]);
        Assert.Equal(values, DirectProtoBufTools.DeSerDictObjWithTypes<string>(input, names));
        Assert.Equal(99, input.ReadByte());

        Assert.Equal(values.Values, DirectProtoBufTools.DeSerListObjWithTypes(new MemoryStream(Write(values.Values)), names));
        Assert.Null(DirectProtoBufTools.DeSerListObjWithTypes(new MemoryStream(), names));
    }

    /// <summary>Without a limit this ends the process.</summary>
    [Fact]
    public void A_type_that_is_nested_endlessly_is_refused()
    {
        var name = string.Concat(Enumerable.Repeat("A`1[", 1_000_000));
        Assert.Equal(typeof(Cell), DirectProtoBufTools.Deserialize<Type>(DirectProtoBufTools.Serialize(typeof(Cell).ToString())));
        Assert.Throws<ProtoException>(() => DirectProtoBufTools.Deserialize<Type>(DirectProtoBufTools.Serialize(name)));
    }

    [Fact]
    public void Another_key_type_is_refused()
    {
        var bytes = Write(new Dictionary<int, object?>());
        var e = Assert.Throws<ProtoException>(() => DirectProtoBufTools.DeSerDictObjWithTypes<string>(new MemoryStream(bytes), names));
        Assert.Equal("DictObj的类型是System.Int32, 要DeSer的是System.String", e.Message);
    }

    /// <summary>
    /// Four length bytes follow the name: FFFFFFFF is -1, FFFFFF7F is int.MaxValue, and 03000000
    /// promises three bytes where two follow.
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
        byte[] bytes = [(byte)type.Length, .. type.Select(static one => (byte)one), .. Convert.FromHexString(rest)];
        Assert.ThrowsAny<Exception>(() => DirectProtoBufTools.DeSerListObjWithTypes(new MemoryStream(bytes), names));
    }

    [Fact]
    public void A_count_alone_takes_no_memory()
    {
        // The count is int.MaxValue with no entry behind it; sizing the dictionary by it would
        // break the limit of 1 << 20 bytes below.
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
        /// Finds FileInfo and Process too, so their refusal above can't be put down to a failed
        /// lookup.
        /// </summary>
        public Type? LoadTypeCached(string typeName) =>
            Type.GetType(typeName) ?? typeof(Cell).Assembly.GetType(typeName) ?? typeof(System.Diagnostics.Process).Assembly.GetType(typeName);
    }
}
