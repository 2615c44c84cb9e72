using System.Collections;
using System.Text;
using KXProtoBuf;

namespace KXFrameWork.Rpc.Impl;

// A packed call:
//   head     marker, [context], method, number of arguments, number of types, types
//   bodies   length and message, for each argument and for each object that travels beside them
// The types are those of the result, of the arguments and of the objects. Names are texts or, in a compact head, the numbers
// that the string service gave them.
public static partial class Utils
{
    internal const string PlainMarker = "KXRPCV1";
    internal const string CompactMarker = "2";
    internal const string PlainMarkerWithContext = "3";
    internal const string CompactMarkerWithContext = "4";

    private static long totalWriteSize;

    /// <summary>Bytes of all calls so far.</summary>
    public static long TotalWriteSize => Interlocked.Read(ref totalWriteSize);

    internal static readonly HeadCounts PackCounts = new();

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
}
