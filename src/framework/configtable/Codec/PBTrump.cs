using KXProtoBuf;

namespace KXFrameWork.ConfigTable;

/// <summary>The rows of one type in the index of a V4 file: their keys, and how long each is.</summary>
[ProtoContract]
public sealed class PBTrump
{
    private const int SizeBytes = 3;

    private int? announced;

    public enum CacheTypeEnum
    {
        PreferLoadFromFile = 0,
        PreferLoadFromMemory = 1,
    }

    [ProtoMember(1)] public CacheTypeEnum CacheType { get; set; }
    [ProtoMember(2)] public string? Type { get; set; }

    /// <summary>How many keys follow.</summary>
    [ProtoMember(3)]
    public int ItemCount
    {
        get => PKs.Length;
        set => announced = value;
    }

    [ProtoMember(4, OverwriteList = true)] public string[] PKs { get; set; } = [];

    /// <summary>Three bytes for each row, the lowest first.</summary>
    [ProtoMember(5, OverwriteList = true)] public byte[] SizeBuffer { get; set; } = [];

    /// <summary>The rows themselves, while the file is written.</summary>
    public byte[]? PBBuffer { get; set; }

    public long TotalSize
    {
        get
        {
            var total = 0L;
            for (var i = SizeBuffer.Length / SizeBytes - 1; i >= 0; i--)
                total += Size(i);
            return total;
        }
    }

    public int MaxSize => Enumerable.Range(0, SizeBuffer.Length / SizeBytes).Select(Size).DefaultIfEmpty().Max();

    public static byte[] FromIntList(IReadOnlyList<int> sizes)
    {
        var bytes = new byte[sizes.Count * SizeBytes];
        for (var i = 0; i < sizes.Count; i++)
        {
            Mini.ThrowIfFalse(sizes[i] < 1 << 8 * SizeBytes, "PBTrump长度过大，请找MW");
            (bytes[i * SizeBytes], bytes[i * SizeBytes + 1], bytes[i * SizeBytes + 2]) =
                ((byte)sizes[i], (byte)(sizes[i] >> 8), (byte)(sizes[i] >> 16));
        }
        return bytes;
    }

    public int Size(int i) =>
        SizeBuffer[i * SizeBytes] | SizeBuffer[i * SizeBytes + 1] << 8 | SizeBuffer[i * SizeBytes + 2] << 16;

    /// <summary>Fails when the parts don't fit together.</summary>
    public void InitBind()
    {
        Mini.ThrowIfFalse(
            SizeBuffer.Length == PKs.Length * SizeBytes && (announced ?? PKs.Length) == PKs.Length, "PBTrumpIndex内容错误，长度不匹配");
        Mini.ThrowIfFalse(PBBuffer is null || PBBuffer.Length == TotalSize, "MW编程错误：PBBuffer的尺寸错误");
    }
}
