using MLib.Files;

namespace KXFrameWork.ConfigTable;

// Single objects, and what the old form of tables and the caches of XML files are: dictionaries.
public sealed partial class CTProtoBufTools
{
    /// <summary>A failure leaves the old file.</summary>
    public void Serialize(object obj, string filePath)
    {
        lock (SyncObj)
        {
            AutoResetIf();
            filePath.ReplaceBy(file => Model.Serialize(file, obj));
        }
    }

    public byte[] Serialize(object obj) => Serialize(obj, (Action?)null);

    /// <param name="beforeUnlock">Runs while nobody else can use the model.</param>
    public byte[] Serialize(object obj, Action? beforeUnlock)
    {
        lock (SyncObj)
        {
            AutoResetIf();
            using var stream = new KXPooledMemStream(nameof(CTProtoBufTools));
            Model.Serialize(stream, obj);
            beforeUnlock?.Invoke();
            return stream.ToArray();
        }
    }

    /// <inheritdoc cref="Serialize(object, Action)"/>
    public byte[] SerializeAsCT(object obj, Action? beforeUnlock = null) => Serialize(obj, beforeUnlock);

    /// <param name="memo">Begins the report that goes to the log.</param>
    public byte[] SerializeAsCTVerbose(object obj, string memo) => Serialize(obj, () => DumpInfoAndResetAllUsageInfo(memo));

    /// <inheritdoc cref="Serialize(object, Action)"/>
    public T? Deserialize<T>(Stream stream, Action<T?>? beforeUnlock)
    {
        lock (SyncObj)
        {
            var read = (T?)Deserialize(stream, typeof(T));
            beforeUnlock?.Invoke(read);
            return read;
        }
    }

    public T? Deserialize<T>(byte[] data) => Deserialize<T>(new MemoryStream(data), null);
    public T? DeserializeAsCT<T>(byte[] data) => Deserialize<T>(data);
    public object? Deserialize(byte[] data, Type t) => Deserialize(new MemoryStream(data), t);

    public object? Deserialize(Stream stream, Type t)
    {
        lock (SyncObj)
        {
            AutoResetIf();
            return Model.Deserialize(stream, null, t);
        }
    }

    public T? DeepCloneAsCT<T>(T? obj)
    {
        lock (SyncObj)
        {
            AutoResetIf();
            return DeepClone(obj);
        }
    }

    /// <summary>For whoever has the lock, or the model for himself.</summary>
    public T? DeepClone<T>(T? obj) => (T?)Model.DeepClone(obj);

    /// <summary>Rows by the full name of their type, and by key.</summary>
    /// <inheritdoc cref="Serialize(object, Action)"/>
    public Dictionary<string, Dictionary<string, BaseBean>> DeserializeBeanDict(Stream stream, Action? beforeUnlock)
    {
        try
        {
            return Deserialize<Dictionary<string, Dictionary<string, BaseBean>>>(stream, _ => beforeUnlock?.Invoke()) ?? [];
        }
        catch (Exception e)
        {
            throw new Exception("反序列化配置表异常。", e);
        }
    }

    /// <inheritdoc cref="DeserializeBeanDict(Stream, Action)"/>
    public Dictionary<string, Dictionary<string, BaseBean>> DeserializeBeanDict(string file, Action? beforeUnlock)
    {
        using var stream = file.OpenReadStream();
        return DeserializeBeanDict(stream, beforeUnlock);
    }

    /// <inheritdoc cref="DeserializeBeanDict(Stream, Action)"/>
    public Dictionary<string, Dictionary<string, BaseBean>> DeserializeBeanDict(byte[] data, Action? beforeUnlock) =>
        DeserializeBeanDict(new MemoryStream(data), beforeUnlock);

    /// <inheritdoc cref="DeserializeBeanDict(Stream, Action)"/>
    public Dictionary<string, Dictionary<string, BaseBean>> DeserializeBeanDictVerbose(string file) =>
        DeserializeBeanDict(file, () => DumpInfoAndResetAllUsageInfo("老版本BeanDict加载完成"));

    /// <inheritdoc cref="DeserializeBeanDict(Stream, Action)"/>
    public Dictionary<string, Dictionary<string, BaseBean>> DeserializeBeanDictVerbose(byte[] data) =>
        DeserializeBeanDictVerbose(new MemoryStream(data));

    /// <inheritdoc cref="DeserializeBeanDict(Stream, Action)"/>
    public Dictionary<string, Dictionary<string, BaseBean>> DeserializeBeanDictVerbose(Stream stream)
    {
        var watch = KXStopWatch.StartNew();
        return DeserializeBeanDict(stream, () => DumpInfoAndResetAllUsageInfo("加载BeanDict完成[{0:N3}秒]".f(watch.Seconds)));
    }

    /// <summary>Rows by key.</summary>
    public Dictionary<string, BaseBean> DeserializeBeans(byte[] data)
    {
        try
        {
            return Deserialize<Dictionary<string, BaseBean>>(data) ?? [];
        }
        catch (Exception e)
        {
            throw new Exception("反序列化BaseBean异常。", e);
        }
    }
}
