using System.Buffers;
using System.Collections;
using System.Reflection;
using System.Text;
using MLib.Files;

namespace KXProtoBuf;

/// <summary>
/// Turns objects into messages and back, with the default model. Calls wait while the serializer warms up.
/// Those with <c>orgPBLib</c> use <see cref="IOrgProtobuf"/> if it is true and the program has bound one.
/// </summary>
public static class DirectProtoBufTools
{
    private const int StartCapacity = 128;
    private const int SmallCapacity = 64;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("ProtoBuf");
    private static readonly WarmUpGate gate = new();

    public static T? DeepClone<T>(T? obj, bool orgPBLib = false)
    {
        CheckWarmUp(obj?.GetType() ?? typeof(T));
        return Other(orgPBLib) is { } other ? other.DeepClone(obj) : Serializer.DeepClone(obj);
    }

    /// <summary>
    /// Tells a model about types that carry no marks: vectors, and those of <see cref="IProtoBufTypesUserDefined"/>. The
    /// default model knows them from the start.
    /// </summary>
    public static void AddUserDefinedTypes(RuntimeTypeModel model)
    {
        foreach (var (type, members) in BasicPBBoostUtils.TypeMembers.Concat(Solo<IProtoBufTypesUserDefined>.One?.UserDefines ?? []))
            AddType(model, type, members);
    }

    /// <summary>Numbers the members in this order, from 1 or behind those that the type has.</summary>
    public static void AddType(RuntimeTypeModel model, Type type, string[] members)
    {
        if (type.IsDefined(typeof(ProtoContractAttribute), inherit: false))
            throw new InvalidOperationException("上层程序编写错误：[" + type.GetSourceName() + "没有必要AddType]");
        model[type].Add(members);
    }

    private static IOrgProtobuf? Other(bool orgPBLib) => orgPBLib ? Solo<IOrgProtobuf>.One : null;

    public static byte[] Serialize(object obj, bool orgPBLib = false)
    {
        using var stream = new KXPooledMemStream(StartCapacity, autoTakeOutWhenDispose: false);
        Serialize(obj, stream, orgPBLib);
        return stream.ToArray();
    }

    /// <summary>A failure leaves the old file.</summary>
    public static void Serialize(object obj, string filePath, bool orgPBLib = false) =>
        filePath.ReplaceBy(stream => Serialize(obj, stream, orgPBLib));

    /// <summary>Into a rented array, for the caller to dispose.</summary>
    /// <param name="bufSize">Room that is enough; a longer message fails.</param>
    public static SmartBuffer Serialize(object obj, int bufSize, bool orgPBLib = false)
    {
        var buffer = ArrayPool<byte>.Shared.CreateSB(bufSize);
        try
        {
            buffer.Size = Serialize(obj, buffer.Data!, orgPBLib);
            return buffer;
        }
        catch
        {
            buffer.Dispose();
            throw;
        }
    }

    /// <returns>The length of the message. One that doesn't fit fails.</returns>
    public static int Serialize(object obj, byte[] buffer, bool orgPBLib = false)
    {
        using var stream = new MemoryStream(buffer);
        Serialize(obj, stream, orgPBLib);
        return (int)stream.Position;
    }

    public static void Serialize(object obj, Stream stream, bool orgPBLib = false)
    {
        ArgumentNullException.ThrowIfNull(obj);
        CheckWarmUp(obj.GetType());
        if (Other(orgPBLib) is { } other)
            other.Serialize(stream, obj);
        else
            Serializer.Serialize(stream, obj);
    }

    /// <summary>Into a pooled buffer, for the caller to return.</summary>
    public static BufferFromPool SerializeAsBufferFromPool(object obj, string owner, bool orgPBLib = false)
    {
        using var stream = new KXPooledMemStream(StartCapacity, autoTakeOutWhenDispose: false, owner);
        Serialize(obj, stream, orgPBLib);
        return stream.TakeOut();
    }

    /// <summary>Reads to the end of the stream.</summary>
    public static T? Deserialize<T>(Stream stream, bool orgPBLib = false)
    {
        CheckWarmUp(typeof(T));
        return Other(orgPBLib) is { } other ? other.Deserialize<T>(stream) : Serializer.Deserialize<T>(stream);
    }

    public static T? Deserialize<T>(byte[] bytes, bool orgPBLib = false) => Deserialize<T>(bytes, 0, bytes.Length, orgPBLib);

    public static T? Deserialize<T>(byte[] bytes, int offset, int size, bool orgPBLib = false)
    {
        using var stream = new MemoryStream(bytes, offset, size);
        return Deserialize<T>(stream, orgPBLib);
    }

    public static T? Deserialize<T>(in BufferFromPool data, bool orgPBLib = false) =>
        Deserialize<T>(data.Data ?? [], data.Index, data.Size, orgPBLib);

    public static T? Deserialize<T>(SmartBuffer sb) => Deserialize<T>(sb.Data!, sb.Offset, sb.Size);

    /// <summary>Returns the buffer, unless reading fails.</summary>
    public static T? DeserializeAndReturnThis<T>(ref BufferFromPool data, bool orgPBLib = false)
    {
        var read = Deserialize<T>(data, orgPBLib);
        data.Return();
        return read;
    }

    /// <inheritdoc cref="Deserialize{T}(Stream, bool)"/>
    public static object? Deserialize(Stream stream, Type type, bool orgPBLib = false)
    {
        CheckWarmUp(type);
        return Other(orgPBLib) is { } other ? other.Deserialize(type, stream) : Serializer.NonGeneric.Deserialize(type, stream);
    }

    public static object? Deserialize(byte[] bytes, Type type, bool orgPBLib = false) =>
        Deserialize(bytes, 0, bytes.Length, type, orgPBLib);

    /// <inheritdoc cref="DeserializeAndReturnThis{T}"/>
    public static object? DeserializeAndReturnThis(ref BufferFromPool data, Type type, bool orgPBLib = false)
    {
        var read = Deserialize(data.Data ?? [], data.Index, data.Size, type, orgPBLib);
        data.Return();
        return read;
    }

    private static object? Deserialize(byte[] bytes, int offset, int size, Type type, bool orgPBLib)
    {
        using var stream = new MemoryStream(bytes, offset, size);
        CheckWarmUp(type);
        return Other(orgPBLib) is { } other
            ? other.NonGenericDeserialize(type, stream)
            : Serializer.NonGeneric.Deserialize(type, stream);
    }

    // Values of any type, each behind the name of its type:
    //   dictionary   name of the key type, count, and for each entry: length and bytes of the key, value
    //   list         values, to the end of the data
    //   value        name of its type, length, bytes; for null an empty name alone

    /// <summary>In a pooled buffer, for the caller to return.</summary>
    public static BufferFromPool SerWithTypesAsBFP<T>(IDictionary<T, object?> dict, string owner, bool orgPBLib = false)
        where T : notnull => Write(owner, writer =>
        {
            writer.Write(TypeStr<T>.I);
            writer.Write(dict.Count);
            foreach (var (key, value) in dict)
            {
                WriteBytes(writer, key, owner, orgPBLib);
                WriteValue(writer, value, owner, orgPBLib);
            }
        });

    /// <inheritdoc cref="SerWithTypesAsBFP{T}"/>
    public static BufferFromPool SerWithTypesAsBFP(IEnumerable obj, string owner, bool orgPBLib = false) => Write(owner, writer =>
    {
        foreach (var value in obj)
            WriteValue(writer, value, owner, orgPBLib);
    });

    /// <summary>Reads a dictionary and leaves the stream behind it.</summary>
    public static Dictionary<T, object?> DeSerDictObjWithTypes<T>(Stream input, IKnowTypesByName mc, bool orgPBLib = false)
        where T : notnull
    {
        using var reader = new BinaryReader(input, Encoding.UTF8, leaveOpen: true);
        var keyType = reader.ReadString();
        if (keyType != TypeStr<T>.I)
            throw new ProtoException("DictObj的类型是" + keyType + ", 要DeSer的是" + TypeStr<T>.I);
        var count = reader.ReadInt32();
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        // The count may be wrong, so it is no reason to make room for more than a few.
        var dict = new Dictionary<T, object?>(Math.Min(count, SmallCapacity));
        for (; count > 0; count--)
        {
            var key = ReadBytes(reader, section => Deserialize<T>(section, orgPBLib));
            dict.Add(key!, ReadValue(reader, mc, orgPBLib));
        }
        return dict;
    }

    /// <summary>Reads to the end of the stream, which has to know its length. Null when it is there already.</summary>
    public static List<object?>? DeSerListObjWithTypes(Stream input, IKnowTypesByName mc, bool orgPBLib = false)
    {
        using var reader = new BinaryReader(input, Encoding.UTF8, leaveOpen: true);
        List<object?>? list = null;
        while (input.Position < input.Length)
            (list ??= []).Add(ReadValue(reader, mc, orgPBLib));
        return list;
    }

    private static BufferFromPool Write(string owner, Action<BinaryWriter> write)
    {
        using var stream = new KXPooledMemStream(StartCapacity, autoTakeOutWhenDispose: false, owner);
        using (var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true))
            write(writer);
        return stream.TakeOut();
    }

    private static void WriteValue(BinaryWriter writer, object? value, string owner, bool orgPBLib)
    {
        writer.Write(value?.GetType().ToString() ?? "");
        if (value is not null)
            WriteBytes(writer, value, owner, orgPBLib);
    }

    private static void WriteBytes(BinaryWriter writer, object value, string owner, bool orgPBLib)
    {
        using var bytes = SerializeAsBufferFromPool(value, owner, orgPBLib);
        writer.Write(bytes.Size);
        writer.Write(bytes.ToSpan());
    }

    /// <summary>The name comes from others: only what the model knows as a message is read.</summary>
    private static object? ReadValue(BinaryReader reader, IKnowTypesByName mc, bool orgPBLib)
    {
        var name = reader.ReadString();
        if (name.Length == 0)
            return null;
        var type = mc.LoadTypeCached(name) ?? throw new ProtoException("Unknown type: " + name);
        return ReadBytes(reader, section => Deserialize(section, type, orgPBLib));
    }

    private static T ReadBytes<T>(BinaryReader reader, Func<Stream, T> read)
    {
        var length = reader.ReadInt32();
        ArgumentOutOfRangeException.ThrowIfNegative(length);
        var end = reader.BaseStream.Position + length;
        using var section = new MaxLenStream(reader.BaseStream, end);
        var value = read(section);
        return reader.BaseStream.Position == end ? value : throw new EndOfStreamException();
    }

    // The first message of a type costs much more than the next, so the generated accessors run samples of all types while the
    // program starts. They use Serializer: a call from here would wait for its own end.

    /// <summary>Waits for the end of the warm-up, if there is one.</summary>
    public static void CheckWarmUp(Type type) => gate.Pass(type);

    /// <summary>For the start of the program: the main thread goes on meanwhile.</summary>
    public static void SafeWarmUpPBEx()
    {
        if (PlatformAware.InBKThread || KXRuntimeOptions.Has("PB_WarmUpFG", false))
            SafeWarmUpPB();
        else
            SafeWarmUpPBBK();
    }

    public static void SafeWarmUpPBBK() => KXThreadPool.QueueAction("", SafeWarmUpPB);

    /// <summary>Warms up on this thread. A failure costs speed, nothing else.</summary>
    public static void SafeWarmUpPB()
    {
        gate.Close();
        try
        {
            if (Solo<IDefaultProtobufBooster>.One is not { } booster)
                logger.Warn("PB无法预热，没有 [IDefaultProtobufBooster]");
            else if (KXRuntimeOptions.Has("PB_DisableWarmUp", false))
                logger.Warn("PB无法预热：配置禁用");
            else
                WarmUp(booster);
        }
        catch (Exception e)
        {
            logger.Fatal(e, "PB预热异常");
        }
        finally
        {
            gate.Open();
        }
    }

    private static void WarmUp(IDefaultProtobufBooster booster)
    {
        booster.WarmUp(false, out var t1, out var t2);
        var dump = KXRuntimeOptions.Has("Dump_PBInfoWhenWarmup", false);
        if (dump)
        {
            var model = RuntimeTypeModel.Default;
            model.DumpKnownKeys();
            model.DumpTypes();
            model.DumpSersToFile();
        }
        var first = gate.First;
        logger.Info(
            "₪PB预热耗时 [{0:n3} = {1:n3} + {2:n3}] {3} 阻挡个数[{4}] 最长阻挡[{5:0.000}秒/{6}] {7}{8}{9}",
            t1 + t2, t1, t2, PlatformAware.ThreadName, gate.Stalled, first is null ? 0 : SharedG.SinceS(first.Since),
            first?.Type.GetSourceName(), dump ? "调试信息已经生成" : "无调试信息",
            string.IsNullOrWhiteSpace(first?.StackTrace) ? "" : "\r\n", first?.StackTrace);
    }

    // Whether all messages of the program survive being written and read.

    /// <summary>As <see cref="IPBCloneTestSetup"/> wants it.</summary>
    public static bool CloneTestAllTypesInApplictionWithWarmUp()
    {
        var setup = Solo<IPBCloneTestSetup>.One ?? throw new InvalidOperationException("IPBCloneTestSetup没有注册");
        setup.Setup();
        return CloneTestAllTypesInApplictionWithWarmUp(setup.Skip, setup.CreateMember, setup.NoDeep, setup.Round, setup.Silent);
    }

    /// <param name="round">How often, each time in another order.</param>
    /// <returns>Whether all came back as they went.</returns>
    public static bool CloneTestAllTypesInApplictionWithWarmUp(
        Predicate<Type> skipFun, Func<MemberInfo, object?>? userCreator, bool noDeep, int round, bool silent)
    {
        SafeWarmUpPBEx();
        var modules = AppDomain.CurrentDomain.GetAssemblies();
        Type[] types =
        [
            .. modules.SelectMany(ReflectionHelpers.SafeGetTypes)
                .Where(one => !skipFun(one) && one.SafeIsDefined(typeof(ProtoContractAttribute), log: true))
                .Union(RuntimeTypeModel.Default.Booster.AllTypes),
        ];
        logger.Success("开始克隆测试[{0}] Assembly[{1}个] Type[{2}个]", PlatformAware.ThreadName, modules.Length, types.Length);
        var isAllRight = true;
        for (var i = 0; i < round; i++)
        {
            Random.Shared.Shuffle(types);
            isAllRight &= CloneTest(types, userCreator, noDeep, silent);
        }
        return isAllRight;
    }

    /// <summary>Only types with generated accessors.</summary>
    /// <inheritdoc cref="CloneTest"/>
    public static bool CloneTestAllBoostedTypes(
        bool noDeep, bool silent, Func<MemberInfo, object?>? userCreator = null, Predicate<Type>? skipFun = null) =>
        CloneTest(RuntimeTypeModel.Default.Booster.AllTypes.Where(one => skipFun is null || !skipFun(one)), userCreator, noDeep, silent);

    /// <summary>As <see cref="CloneTestAllBoostedTypes"/>, with files about the model.</summary>
    /// <param name="autoOpenDumpFile">On the desktop.</param>
    public static bool CloneTestAllBoostedTypesComplex(
        Func<MemberInfo, object?>? userCreator, Predicate<Type>? skipFun, bool autoOpenDumpFile, bool silent)
    {
        var model = RuntimeTypeModel.Default;
        model.RunStatus.TraceTypeModelCache = true;
        SafeWarmUpPB();
        foreach (var file in new[] { model.DumpTypes(), model.DumpKnownKeys() })
            if (autoOpenDumpFile)
                The<IWinShell>.May?.Open(file);
        return CloneTestAllBoostedTypes(noDeep: false, silent, userCreator, skipFun);
    }

    /// <returns>Whether all came back as they went. The log tells what didn't.</returns>
    public static bool CloneTest(IEnumerable<Type> types, Func<MemberInfo, object?>? userCreator, bool noDeep, bool silent) =>
        new RoundTrips(userCreator, noDeep, silent).Check(types);

    // For developers who look at what the serializer did and holds.

    public static void ResetAllUsageInfo(bool resetByteArrayPool, bool resetObjectArrayPool)
    {
        RuntimeTypeModel.Default.RunStatus.ResetDeserCounters();
        Solo<IDefaultProtobufBooster>.One?.ResetUsage();
        ProtoReader.ResetLastReader();
        if (resetByteArrayPool)
            ArrayPoolG<byte>.ResetSharedDevOnly();
        if (resetObjectArrayPool)
            PBArrayPoolHolder.ReleasePoolMemory();
    }

    public static void ReleaseBufferAndDumpInfo(bool resetByteArrayPool, bool resetObjectArrayPool)
    {
        Solo<ICTProtobufBooster>.One?.ResetPoolBuffer();
        Mini.Info(MWPBConfig.Info);
        Mini.Info(RuntimeTypeModel.Default.RunStatus.Info);
        Mini.Info(Solo<IDefaultProtobufBooster>.One?.Usage ?? "");
        Mini.Info("{0} {1}", ArrayPoolG<object>.Shared.DebugString, ArrayPoolG<byte>.Shared.DebugString);
        ResetAllUsageInfo(resetByteArrayPool, resetObjectArrayPool);
    }

    public static class PBArrayPoolHolder
    {
        public static void ReleasePoolMemory() => ArrayPoolG<object>.ResetSharedDevOnly();
    }
}
