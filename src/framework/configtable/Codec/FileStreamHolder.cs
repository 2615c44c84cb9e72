using System.Diagnostics;
using Microsoft.Win32.SafeHandles;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// The file that keeps rows until somebody asks for them. It is opened when it is needed, and again when the system took it
/// away. For one thread at a time.
/// </summary>
internal sealed class FileStreamHolder(string path) : IDisposable
{
    private SafeFileHandle? file;

    /// <summary>A name that nobody else has. Files of programs that were killed go first.</summary>
    public static string MakeName(string path)
    {
        var (folder, name, end) = (Path.GetDirectoryName(Path.GetFullPath(path))!, Path.GetFileNameWithoutExtension(path), Path.GetExtension(path));
        Mini.EatException(() =>
        {
            foreach (var one in Directory.GetFiles(folder, $"{name}.*-*{end}"))
                if (int.TryParse(Path.GetFileName(one)[(name.Length + 1)..].Split('-')[0], out var process) && !IsRunning(process))
                    File.Delete(one);
        });
        return Path.Combine(folder, $"{name}.{Environment.ProcessId}-{Guid.NewGuid():N}{end}");
    }

    public void Read(long start, Span<byte> target)
    {
        file ??= File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        while (!target.IsEmpty)
        {
            var count = RandomAccess.Read(file, target, start);
            if (count == 0)
                throw new EndOfStreamException($"MAP文件内容不足[{path}]");
            start += count;
            target = target[count..];
        }
    }

    /// <summary>Closes a file that can't be read any more.</summary>
    public void Check(float seconds, IKXLogger logger)
    {
        if (file is null)
            return;
        try
        {
            RandomAccess.Read(file, new byte[1], 0);
            logger.Info("BeanHolderStream正常 [{0:n3}秒]", seconds);
        }
        catch (Exception e)
        {
            logger.Warn("BeanHolderStream异常[{0}] [{1:n3}秒]", e.Message, seconds);
            Dispose();
        }
    }

    /// <summary>Nobody will read it again.</summary>
    public void Delete()
    {
        Dispose();
        File.Delete(path);
    }

    /// <summary>The next read opens it again.</summary>
    public void Dispose()
    {
        file?.Dispose();
        file = null;
    }

    private static bool IsRunning(int process)
    {
        try
        {
            Process.GetProcessById(process).Dispose();
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }
}

/// <summary>The bytes of one type's rows: in memory, or a part of the file.</summary>
internal sealed class BufferLoaderSaver(FileStreamHolder? file, long start, int size, byte[]? buffer)
{
    private const string Owner = "BeanHolder";

    public int BufferSize => size;

    /// <summary>Lets somebody use a part of them.</summary>
    public void Use(int offset, int count, Action<ArraySegment<byte>> use)
    {
        if (buffer is not null)
        {
            use(new(buffer, offset, count));
            return;
        }
        var rented = KXByteBufferPool.Rent(Owner, count);
        try
        {
            file!.Read(start + offset, rented.AsSpan(0, count));
            use(new(rented, 0, count));
        }
        finally
        {
            KXByteBufferPool.Return(Owner, rented, clear: false);
        }
    }
}
