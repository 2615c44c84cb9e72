/*
 * Checks that the file writer keeps its blocks in order and reports a failed write. Write returns
 * no outcome, so the tests await CloseAsync, which throws the error, before they look at the file.
 * The Fake switch is static, so its test resets it in a finally block.
 */
namespace Formats.Tests.SafeFiles;

public sealed class AsyncFileWriterTests
{
    [Fact]
    public async Task What_is_written_arrives_in_order()
    {
        var path = Path.GetTempFileName();
        // The old 500,000 bytes outlast the 79,200 new ones (19,800 blocks of 4), so a file that
        // isn't cut fails the comparison.
        File.WriteAllBytes(path, new byte[500_000]);
        var writer = AsyncFileBuilder.Create(path);
        var data = new byte[10];
        for (var i = 0; i < 20_000; i++)
        {
            // The array is refilled each round, so Write must have taken its bytes before it
            // returns.
            BitConverter.TryWriteBytes(data.AsSpan(3), i);
            writer.Write(data, 3, i % 100 == 0 ? 0 : 4);
        }
        await writer.CloseAsync();
        // A late Write must neither throw nor add bytes.
        writer.Write(data, 0, 4);
        writer.Dispose();
        var expected = Enumerable.Range(0, 20_000).Where(i => i % 100 != 0).SelectMany(BitConverter.GetBytes);
        Assert.Equal(expected, File.ReadAllBytes(path));
        File.Delete(path);
    }

    [Fact]
    public async Task An_error_ends_it_and_closes_the_file()
    {
        var file = new Full();
        var writer = new AsyncFileWriter(file);
        writer.Write([1, 2], 0, 2);
        Assert.Equal("full", (await Assert.ThrowsAsync<IOException>(writer.CloseAsync)).Message);
        Assert.False(file.CanWrite);
    }

    private sealed class Full : MemoryStream
    {
        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default) =>
            throw new IOException("full");
    }

    [Fact]
    public async Task All_files_can_be_switched_off()
    {
        AsyncFileWriterBuildConfig.Fake = true;
        try
        {
            using var writer = AsyncFileBuilder.Create("/nowhere/x");
            writer.Write([1], 0, 1);
            await writer.CloseAsync();
        }
        finally
        {
            AsyncFileWriterBuildConfig.Fake = false;
        }
    }
}
