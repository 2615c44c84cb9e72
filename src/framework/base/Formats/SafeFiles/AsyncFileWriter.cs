using System.Buffers;

namespace KXFrameWork.Common;

/// <summary>Copies what it gets into a queue, which one task writes to the file.</summary>
public sealed class AsyncFileWriter : IAsyncFileWriter
{
    private readonly Stream file;

    /// <summary>Null marks the end.</summary>
    private readonly SwitchQueue<SmartBuffer?> queue = new(128);

    /// <summary>Creates the file, or replaces it.</summary>
    public AsyncFileWriter(string filePath)
        : this(new FileStream(filePath, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0, FileOptions.Asynchronous)) { }

    /// <summary>Takes the file over.</summary>
    public AsyncFileWriter(Stream stream)
    {
        file = stream;
        MainTask = Task.Run(WriteAll);
    }

    public Task MainTask { get; }

    /// <summary>Nothing is written any more after the end or an error.</summary>
    public void Write(byte[] data, int offset, int size)
    {
        var buffer = ArrayPool<byte>.Shared.CreateSB(data, offset, size);
        if (!queue.Enqueue(buffer, forceAsync: true))
            buffer.Dispose();
    }

    public void Close() => queue.Enqueue(null, forceAsync: true);
    public void Dispose() => Close();

    public Task CloseAsync()
    {
        Close();
        return MainTask;
    }

    private async Task WriteAll()
    {
        try
        {
            await using (file)
                while (await WriteBatch()) { }
        }
        finally
        {
            queue.Dispose();
            Drop();
            queue.Switch();
            Drop();
        }
    }

    private async Task<bool> WriteBatch()
    {
        await queue.EnqueueEvent!.WaitAsync();
        queue.Switch();
        while (!queue.Empty())
        {
            using var buffer = queue.Dequeue();
            if (buffer is null)
                return false;
            await file.WriteAsync(buffer.Data.AsMemory(buffer.Offset, buffer.Size));
        }
        return true;
    }

    private void Drop()
    {
        while (!queue.Empty())
            queue.Dequeue()?.Dispose();
    }
}

public static class AsyncFileBuilder
{
    public static IAsyncFileWriter Create(string filePath) =>
        AsyncFileWriterBuildConfig.Fake ? new FakeAsyncFileWriter() : new AsyncFileWriter(filePath);
}

public static class AsyncFileWriterBuildConfig
{
    /// <summary>Lets nothing reach a file.</summary>
    public static bool Fake { get; set; }
}

public sealed class FakeAsyncFileWriter : IAsyncFileWriter
{
    public Task CloseAsync() => Task.CompletedTask;
    public void Write(byte[] data, int offset, int size) { }
    public void Dispose() { }
}
