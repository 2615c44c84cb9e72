using MLib.Files;

namespace KXFrameWork.ConfigTable;

// Stored tables consist of blocks. A block is a list: the form of its texts, the number of items, and those.
public sealed partial class CTProtoBufTools
{
    /// <summary>Most items that get their room before any of them was read.</summary>
    private const int MostReserved = 1 << 20;

    public static readonly byte[] BeanListBinHeadUTF8 = [.. "KXBEANLIST_UT8STR"u8];
    public static readonly byte[] BeanListBinHeadRaw = [.. "KXBEANLIST_RAWSTR"u8];
    public static readonly byte[] BeanListBinHeadUTF16 = [.. "KXBEANLIST_U16STR"u8];
    public static readonly byte[] BeanListFileHeadV3 = [.. "KXBEANLIST_VER_03"u8];
    public static readonly byte[] BeanListFileHeadV4 = [.. "KXBEANLIST_VER_04"u8];

    /// <param name="internStrArray">Texts of the list that travel as their place in this one.</param>
    /// <param name="beforeUnlock">Runs while nobody else can use the model.</param>
    public void SerializeBySmartStr<T>(
        List<T> list, Stream stream, EncodingType ec, List<string>? internStrArray, Action? beforeUnlock) =>
        SerializeBySmartStr(() => list, stream, ec, internStrArray, beforeUnlock);

    /// <param name="list">Is asked when texts already take their form.</param>
    /// <inheritdoc cref="SerializeBySmartStr{T}(List{T}, Stream, EncodingType, List{string}, Action)"/>
    public void SerializeBySmartStr<T>(
        Func<List<T>> list, Stream stream, EncodingType ec, List<string>? internStrArray, Action? beforeUnlock)
    {
        lock (SyncObj)
        {
            AutoResetIf();
            var status = Model.RunStatus;
            using var texts = new TextScope(status, internStrArray, forReading: false);
            var start = ec == EncodingType.RAW ? stream.Position : 0;
            if (ec == EncodingType.UTF16)
                status.UseUTF16();
            else if (ec == EncodingType.RAW)
                status.TryUseRawStringEncoding();
            stream.Write(BlockHeads.Of(ec));
            var items = list();
            stream.WriteIntG(items.Count);
            Model.Serialize(stream, items);
            // A text that no plain copy can bring back was written as ordinary UTF-16, so readers have to decode.
            if (ec == EncodingType.RAW && status.StrSer.SerType != StrSerCountDecor.SerTypeEnum.RAW)
            {
                var end = stream.Position;
                stream.Position = start;
                stream.Write(BeanListBinHeadUTF16);
                stream.Position = end;
            }
            beforeUnlock?.Invoke();
        }
    }

    /// <summary>Reads to the end of the stream.</summary>
    /// <param name="beforeUnlock">Doesn't run for an empty list.</param>
    /// <inheritdoc cref="SerializeBySmartStr{T}(List{T}, Stream, EncodingType, List{string}, Action)"/>
    public List<T> DeserializeListBySmartStr<T>(
        Stream stream, List<string>? internStrArray, Action<List<T>>? beforeUnlock, out EncodingType ec)
    {
        lock (SyncObj)
        {
            AutoResetIf();
            using var texts = new TextScope(Model.RunStatus, internStrArray, forReading: true);
            ec = EncodingType.None;
            try
            {
                ec = BlockHeads.GetEncoding(BlockHeads.Read(stream)) ?? throw new Exception("不是有效的BeanList数据");
                ReadTextsAs(ec);
                var count = BlockHeads.ReadCount(stream);
                if (count == 0)
                    return [];
                var list = new List<T>(Math.Clamp(count, 0, MostReserved));
                Mini.ThrowIfFalse(ReferenceEquals(Model.Deserialize(stream, list, typeof(List<T>)), list), "MW编程错误。ret!=ret1");
                Mini.ThrowIfFalse(list.Count == count, "BeanList数据错误，长度不匹配");
                beforeUnlock?.Invoke(list);
                return list;
            }
            catch (Exception e)
            {
                throw new Exception("反序列化配置表异常。", e);
            }
        }
    }

    public List<string> DeserializeStringList(Stream stream, Action<List<string>>? beforeUnlock) =>
        DeserializeListBySmartStr(stream, null, beforeUnlock, out _);

    public List<string> DeserializeStringList(byte[] data, Action<List<string>>? beforeUnlock) =>
        DeserializeStringList(new MemoryStream(data), beforeUnlock);

    public List<string> DeserializeStringList(string file, Action<List<string>>? beforeUnlock)
    {
        using var stream = file.OpenReadStream();
        return DeserializeStringList(stream, beforeUnlock);
    }

    public void SaveAnyListWithHeaderNoStrLib<T>(Stream outStream, List<T> list, EncodingType ec) =>
        SerializeBySmartStr(list, outStream, ec, null, null);

    internal void ReadTextsAs(EncodingType ec)
    {
        var status = Model.RunStatus;
        if (ec == EncodingType.RAW)
            status.TryUseRawStringForDeSer();
        else if (ec == EncodingType.UTF16)
            status.UseUTF16();
        else
            status.UseDefaultEncoding();
    }
}
