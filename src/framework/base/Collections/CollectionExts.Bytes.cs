using MLib.Files;

namespace MLib;

public static partial class CollectionExts
{
    public static byte[] SaveToFile(this byte[] data, string filePath) => data.SaveToFile(filePath, 0, data.Length);
    public static byte[] SaveToFile(this byte[] data, string filePath, int len) => data.SaveToFile(filePath, 0, len);

    /// <summary>Makes the file's folder first.</summary>
    public static byte[] SaveToFile(this byte[] data, string filePath, int offset, int len)
    {
        var part = data.AsSpan(offset, len);
        File.WriteAllBytes(filePath.CreateDirForFile(), part);
        return data;
    }

    public static byte[] WriteToStream(this byte[] data, Stream stream)
    {
        stream.Write(data);
        return data;
    }

    /// <summary>Reads once, which may fill only the beginning of the array, and returns how much.</summary>
    public static int ReadFromToStream(this byte[] data, Stream stream) => stream.Read(data);
}
