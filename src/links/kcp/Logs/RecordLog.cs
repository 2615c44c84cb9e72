namespace KXFrameWork.Net;

/// <summary>Keeps the first records of a link's life, and no more than it has room for. One thread writes.</summary>
public sealed class RecordLog<T>(int capacity) where T : struct, ILinkRecord<T>
{
    private readonly T[] records = capacity > 0 ? new T[capacity] : [];

    public int Count { get; private set; }
    public int MemSize => records.Length * T.DumpSize;
    public ReadOnlySpan<T> Records => records.AsSpan(0, Count);

    /// <returns>False when it is full.</returns>
    public bool Add(in T record)
    {
        if (Count == records.Length)
            return false;
        records[Count++] = record;
        return true;
    }

    public byte[] Dump()
    {
        var bytes = new byte[Count * T.DumpSize];
        for (var i = 0; i < Count; i++)
            records[i].Write(bytes.AsSpan(i * T.DumpSize, T.DumpSize));
        return bytes;
    }

    /// <summary>What was dumped into a file: nothing when there is none, null when it holds something else.</summary>
    public static T[]? SafeLoad(string file)
    {
        if (!File.Exists(file))
            return [];
        var bytes = File.ReadAllBytes(file);
        if (bytes.Length % T.DumpSize != 0)
        {
            KXUtils.LogError("不是有效的{0}文件: [{1}]", T.Kind, file);
            return null;
        }
        var records = new T[bytes.Length / T.DumpSize];
        for (var i = 0; i < records.Length; i++)
            records[i] = T.Read(bytes.AsSpan(i * T.DumpSize));
        return records;
    }
}
