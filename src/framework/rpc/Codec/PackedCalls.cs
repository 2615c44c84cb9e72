using System.Collections;
using System.Text;
using KXProtoBuf;

namespace KXFrameWork.Rpc.Impl;

/// <summary>Writes calls, and writes and reads their replies, as they travel.</summary>
public static class Utils
{
    // A packed call:
    //   head     marker, [context], method, number of arguments, number of types, types
    //   bodies   length and message, for each argument and for each object that travels beside them
    // The types are those of the result, of the arguments and of the objects. Names are texts or, in a compact head, the numbers
    // that the string service gave them.

    internal const string PlainMarker = "KXRPCV1";
    internal const string CompactMarker = "2";
    internal const string PlainMarkerWithContext = "3";
    internal const string CompactMarkerWithContext = "4";

    /// <summary>Stands for no text in a reply.</summary>
    private const string NoText = "NEWVERSION";

    internal static readonly HeadCounts PackCounts = new();

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcPacker");
    private static long totalWriteSize;

    static Utils() => QuickPoolConfig<CallInfoReadable>.MaxSize = 1024;

    /// <summary>Writes all names as texts. For programs without a string service.</summary>
    public static bool DisableCompact { get; set; }

    /// <summary>Bytes of all calls so far.</summary>
    public static long TotalWriteSize => Interlocked.Read(ref totalWriteSize);

    // Calls by their head: plain, compact, and the same two with a context.
    public static long V1PackCount => PackCounts.V1;
    public static long V2PackCount => PackCounts.V2;
    public static long V3PackCount => PackCounts.V3;
    public static long V4PackCount => PackCounts.V4;

    /// <summary>In a stream for the caller to dispose.</summary>
    /// <param name="extraInjectedProps">Travel beside the members of the call.</param>
    /// <param name="cirConfig">Gets the call in readable form, too.</param>
    public static KXPooledMemStream Serialize(
        in CallInfoComplexS ci, ReadOnlySpan<object?> extraInjectedProps, CallInfoReadableConfig? cirConfig = null,
        IKXLogger? logger = null)
    {
        if (ci.TypeArgs.Length != ci.Args.Length)
            throw new MWCodeBugException("MW程序编写错误：TypeArgs和Args长度不同");
        if (cirConfig is not null)
            WriteReadable(ci, cirConfig);
        var stream = new KXPooledMemStream();
        try
        {
            var place = ci.GetAdvInfo();
            WriteHead(stream, ci, extraInjectedProps, place);
            logger ??= Utils.logger;
            WriteBodies(stream, ci.Args, logger);
            WriteBodies(stream, ci.Members, logger);
            WriteBodies(stream, extraInjectedProps, logger);
            WriteBody(stream, place, logger);
            Interlocked.Add(ref totalWriteSize, stream.Length);
            return stream;
        }
        catch
        {
            stream.Dispose();
            throw;
        }
    }

    public static KXPooledMemStream Serialize(CallInfoComplex ci, ReadOnlySpan<object?> extraInjectedProps, IKXLogger? logger = null) =>
        Serialize(ci.ToStruct(), extraInjectedProps, null, logger);

    public static KXPooledMemStream SerializeI(CallInfoComplex ci, IEnumerable<object>? extraInjectedProps, IKXLogger? logger = null)
    {
        if (extraInjectedProps is null)
            return Serialize(ci, [], logger);
        using var extras = ((IEnumerable?)extraInjectedProps).ToPooledList("SerializeToBytes");
        return Serialize(ci, extras.AsSpan(), logger);
    }

    public static byte[] SerializeToBytes(in CallInfoComplexS ci, ReadOnlySpan<object?> extraInjectedProps, IKXLogger? logger = null) =>
        Serialize(ci, extraInjectedProps, null, logger).ToArrayAndDispose();

    public static byte[] SerializeToBytes(CallInfoComplex ci, ReadOnlySpan<object?> extraInjectedProps, IKXLogger? logger = null) =>
        Serialize(ci, extraInjectedProps, logger).ToArrayAndDispose();

    public static byte[] SerializeToBytesI(CallInfoComplex ci, IEnumerable<object>? extraInjectedProps, IKXLogger? logger = null) =>
        SerializeI(ci, extraInjectedProps, logger).ToArrayAndDispose();

    internal static bool IsDefaultContext(string? name) => name is null or "default";

    private static void WriteHead(
        KXPooledMemStream stream, in CallInfoComplexS ci, ReadOnlySpan<object?> extras, object place)
    {
        var compact = !DisableCompact && TryWriteHead_Compact(stream, ci, extras, place);
        if (!compact)
        {
            stream.SetLength(0);
            WriteHead_Plain(stream, ci, extras, place);
        }
        PackCounts.Count(!compact, !IsDefaultContext(ci.Tolvar));
    }

    /// <summary>Fails, maybe in the middle, when something has no number.</summary>
    private static bool TryWriteHead_Compact(
        KXPooledMemStream stream, in CallInfoComplexS ci, ReadOnlySpan<object?> extras, object place)
    {
        var types = CountTypes(ci, extras);
        if (types > byte.MaxValue)
            return false;
        WriteMarker(stream, ci.Tolvar, CompactMarker, CompactMarkerWithContext);
        if (!RpcStringService.TryGetIndex(ci.Method, out var method) || method > ushort.MaxValue)
            return false;
        stream.WriteShort(method);
        stream.WriteByte((byte)ci.Args.Length);
        stream.WriteByte((byte)types);
        if (!TryWriteType(stream, ci.TypeRet))
            return false;
        foreach (var type in ci.TypeArgs)
            if (!TryWriteType(stream, type))
                return false;
        return TryWriteTypes(stream, ci.Members) && TryWriteTypes(stream, extras) && TryWriteType(stream, place.GetType());
    }

    private static void WriteHead_Plain(
        KXPooledMemStream stream, in CallInfoComplexS ci, ReadOnlySpan<object?> extras, object place)
    {
        WriteMarker(stream, ci.Tolvar, PlainMarker, PlainMarkerWithContext);
        WriteName(stream, ci.Method);
        stream.WriteInt(ci.Args.Length);
        stream.WriteInt(CountTypes(ci, extras));
        WriteName(stream, ci.TypeRet.ToString());
        foreach (var type in ci.TypeArgs)
            WriteName(stream, type.ToString());
        WriteTypes(stream, ci.Members);
        WriteTypes(stream, extras);
        WriteName(stream, place.GetType().ToString());
    }

    /// <summary>One for the result and one for the place of the call, which travels last.</summary>
    private static int CountTypes(in CallInfoComplexS ci, ReadOnlySpan<object?> extras) =>
        1 + ci.Args.Length + ci.Members.Length + extras.Length + 1;

    private static void WriteMarker(KXPooledMemStream stream, string? context, string marker, string markerWithContext)
    {
        if (IsDefaultContext(context))
            WriteName(stream, marker);
        else
        {
            WriteName(stream, markerWithContext);
            WriteName(stream, context!);
        }
    }

    private static void WriteName(KXPooledMemStream stream, string name) => stream.WriteText(name, Encoding.ASCII);

    private static void WriteTypes(KXPooledMemStream stream, ReadOnlySpan<object?> objects)
    {
        foreach (var one in objects)
            WriteName(stream, one!.GetType().ToString());
    }

    private static bool TryWriteTypes(KXPooledMemStream stream, ReadOnlySpan<object?> objects)
    {
        foreach (var one in objects)
            if (!TryWriteType(stream, one!.GetType()))
                return false;
        return true;
    }

    private static bool TryWriteType(KXPooledMemStream stream, Type type)
    {
        if (!RpcStringService.TryGetIndex(type, out var index) || index > ushort.MaxValue)
            return false;
        stream.WriteShort(index);
        return true;
    }

    private static void WriteBodies(KXPooledMemStream stream, ReadOnlySpan<object?> objects, IKXLogger logger)
    {
        foreach (var one in objects)
            WriteBody(stream, one, logger);
    }

    private static void WriteBody(KXPooledMemStream stream, object? value, IKXLogger logger)
    {
        stream.WriteInt(0);
        if (value is null)
            return;
        var start = stream.Position;
        try
        {
            DirectProtoBufTools.Serialize(value, stream);
        }
        catch (Exception e)
        {
            logger.ErrorByInterval(60, "无法序列化 [{0}] {1}", value.GetType().GetSourceName(), e.Message);
            throw;
        }
        var end = stream.Position;
        stream.Position = start - sizeof(int);
        stream.WriteInt((int)(end - start));
        stream.Position = end;
    }

    // Calls as texts, for those who look at what a program sends.

    public static void Dump(CallInfoReadableConfig cirConfig, CallInfoReadable callInfoReadable)
    {
        if (!cirConfig.NeedString && cirConfig.SW is null)
            return;
        using var list = OneObjArray.Spawn(callInfoReadable);
        if (cirConfig.NeedString)
            cirConfig.Yaml = YamlTool.ToYaml(cirConfig.YamlInArray ? list.Data : callInfoReadable);
        if (cirConfig.SW is { } writer)
            YamlTool.SerYamlToTextWriter<object>(cirConfig.InArray ? list.Data : callInfoReadable, writer);
    }

    private static void WriteReadable(in CallInfoComplexS ci, CallInfoReadableConfig config)
    {
        if (config.NeedCallInfoReadable)
        {
            config.Cir = ci.Fill(new());
            Dump(config, config.Cir);
            return;
        }
        using var pooled = QuickPool<CallInfoReadable>.I.AllocEx();
        Dump(config, ci.Fill(pooled.Value));
    }

    // A packed reply: error code, text, length of the result, length of the extras, result, extras.

    /// <summary>Returns the buffers to their pool.</summary>
    /// <param name="method">Handed back, for logs.</param>
    public static (byte[] Reply, string? Method) PackServerReturnBytes(
        BufferFromPool ret, BufferFromPool extras, ErrorCode ec, string? ed, string? method)
    {
        try
        {
            using var stream = new KXPooledMemStream();
            stream.WriteInt((int)ec);
            stream.WriteText(ed ?? NoText, Encoding.UTF8);
            stream.WriteInt(ret.Size);
            stream.WriteInt(extras.Size);
            ret.WriteToStream(stream);
            extras.WriteToStream(stream);
            return (stream.ToArray(), method);
        }
        finally
        {
            ret.Return();
            extras.Return();
        }
    }

    /// <summary>Calls one of the two, once. Bytes that are no reply are an exception instead.</summary>
    public static void ProcessServerReturnBytes(
        ReadOnlyMemory<byte> ret, ClientAdapter.RpcSimpleErrorCallback errorCallback, ClientAdapter.RpcSimpleCallback callBack)
    {
        var reader = new PackedReader(ret.Span);
        var code = (ErrorCode)reader.ReadInt();
        var text = reader.ReadText(usual: NoText);
        // Servers have shorter forms, too: an error that ends here, and a result without extras.
        if (code == ErrorCode.Success && text != NoText)
        {
            callBack(ret[reader.Position..], default);
            return;
        }
        ReadOnlyMemory<byte> result = default, extras = default;
        if (code == ErrorCode.Success || reader.Left > 0)
        {
            var (resultLength, extrasLength) = (reader.ReadInt(), reader.ReadInt());
            var bodies = ret[reader.Position..];
            result = bodies[..resultLength];
            extras = bodies.Slice(resultLength, extrasLength);
        }
        if (code == ErrorCode.Success)
            callBack(result, extras);
        else
            errorCallback(code, text == NoText ? null : text, extras, isAnswer: true);
    }
}

/// <summary>How many calls had which kind of head.</summary>
internal sealed class HeadCounts
{
    // Plain, compact, each without a context and with one; the last are of no known kind.
    private readonly long[] counts = new long[5];

    public long V1 => Volatile.Read(ref counts[0]);
    public long V2 => Volatile.Read(ref counts[1]);
    public long V3 => Volatile.Read(ref counts[2]);
    public long V4 => Volatile.Read(ref counts[3]);
    public long VX => Volatile.Read(ref counts[4]);

    public void Count(bool plain, bool withContext) => Interlocked.Increment(ref counts[(withContext ? 2 : 0) + (plain ? 0 : 1)]);
    public void CountUnknown() => Interlocked.Increment(ref counts[^1]);

    public override string ToString() => string.Join('/', counts);
}

[KXService("_SysInfo")]
public static class RpcStatus
{
    /// <summary>How much was sent and received, and how many calls of each kind.</summary>
    [KXSMethodLong]
    public static string Get() =>
        $"打包[{Utils.TotalWriteSize.ToGMKBB()} {Utils.PackCounts}], 拆包[{RpcService.TotalReadSize.ToGMKBB()} {RpcService.ParseCounts}]";
}
