namespace KXFrameWork.Net;

/// <summary>Records of one kind as bytes, one behind the other.</summary>
internal static class RecordDump
{
    public static byte[] Dump<T>(T[] records, int count) where T : struct, ILinkRecord<T>
    {
        var bytes = new byte[count * T.DumpSize];
        for (var i = 0; i < count; i++)
            records[i].Write(bytes.AsSpan(i * T.DumpSize, T.DumpSize));
        return bytes;
    }

    /// <param name="complaint">With the file, when it holds something else.</param>
    /// <returns>Nothing when there is no file, null when it holds something else.</returns>
    public static T[]? SafeLoad<T>(string file, string complaint) where T : struct, ILinkRecord<T>
    {
        var bytes = File.Exists(file) ? File.ReadAllBytes(file) : [];
        if (bytes.Length % T.DumpSize != 0)
        {
            KXUtils.LogError(complaint, file);
            return null;
        }
        var records = new T[bytes.Length / T.DumpSize];
        for (var i = 0; i < records.Length; i++)
            records[i] = T.Read(bytes.AsSpan(i * T.DumpSize));
        return records;
    }
}
