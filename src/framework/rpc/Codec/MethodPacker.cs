using KXFrameWork.DTO;
using KXFrameWork.Rpc.Impl;
using KXFrameWork.Scut.RPC;
using MLib.Files;

namespace KXFrameWork.Rpc;

/// <summary>
/// Packs single calls without a client, for those who send them by themselves and expect no reply. The types that the
/// arguments have in the source are those that the method has to have.
/// </summary>
public static class MethodPacker
{
    /// <summary>Sends a recorded call again.</summary>
    public static byte[] Pack(CallInfoReadable cir, DorrinContext mc) => CreateStream(cir, mc).ToArrayAndDispose();

    /// <inheritdoc cref="Pack"/>
    public static KXPooledMemStream CreateStream(CallInfoReadable cir, DorrinContext mc) =>
        Utils.Serialize(CallInfoComplexS.Create(mc, cir), []);

    /// <summary>Makes a call readable. Nobody needs to have the method, but all types have to be known.</summary>
    public static bool TryUnPack(TolvarContext? oc, ReadOnlyMemory<byte> data, out ErrorCode ec, out string? ed, out CallInfoReadable? cir)
    {
        using var call = ParsedCall.Take(oc);
        cir = null;
        if (RpcService.Parse(call, data, [], [], needRunner: false))
        {
            // Every call brings its place along; sent again it gets another.
            var place = call.Members is [.., RpcCallAdvInfo last] ? last : null;
            cir = new()
            {
                Seq = place?.CallSeq ?? 0,
                QueueId = place?.QueueId ?? 0,
                QueueSeq = place?.QueueSeq ?? 0,
                Tolvar = call.Tolvar,
                Method = call.Method,
                RetType = call.TypeStrs[0],
                TypeArgPairs = ToPairs(call, 1, 1 + call.ArgCount),
                TypeMemberPairs = ToPairs(call, 1 + call.ArgCount, call.Types.Length - (place is null ? 0 : 1)),
            };
        }
        (ec, ed) = (call.ErrorCode, call.ErrorText);
        return cir is not null;
    }

    public static CallInfoReadable UnPack(TolvarContext? oc, ReadOnlyMemory<byte> data) =>
        TryUnPack(oc, data, out var ec, out var ed, out var cir) ? cir! : throw new Exception("解开Method包失败：[{0}] {1}".f(ec, ed));

    /// <summary>The method that a call names, without reading the rest; null when it can't be read.</summary>
    public static string? ReadMethod(ReadOnlySpan<byte> data)
    {
        try
        {
            var reader = new PackedReader(data);
            var marker = reader.ReadName();
            if (marker is Utils.PlainMarkerWithContext or Utils.CompactMarkerWithContext)
                reader.ReadName();
            return RpcService.SmartReadString(ref reader, marker is Utils.PlainMarker or Utils.PlainMarkerWithContext);
        }
        catch (Exception)
        {
            return null;
        }
    }

    /// <summary>Records calls in a file of the temporary folder, and throws when sending them again makes others of them.</summary>
    public static void YamlSelfTest()
    {
        var file = PlatformAware.InTemp("_CallRecord.yaml").CreateDirForFile();
        byte[][] packed;
        using (var writer = new StreamWriter(file))
        {
            var config = CallInfoReadableConfig.SWInArrayOnly(writer);
            packed = Array.ConvertAll((string[])["千山鸟飞绝", "万径人踪灭"], text => Void.Serialize(
                "AsyncDemo.echo", new ActionExtraDemoType { Age = 96, Name = "青岚" }, text, 111, ["token"], config, null));
        }
        var recorded = YamlTool.FromYaml<CallInfoReadable[]>(file.ReadAllText())!;
        Mini.ThrowIfFalse(packed.Length == recorded.Length, "记录的调用少了");
        foreach (var (bytes, call) in packed.Zip(recorded))
        {
            Mini.ThrowIfFalse(Pack(call, DorrinContext.Default).SequenceEqual(bytes), "记录的调用和原来的不同");
            var read = UnPack(TolvarContext.Default, bytes);
            Mini.ThrowIfFalse(read.Method == call.Method && read.TypeArgPairs!.SequenceEqual(call.TypeArgPairs!), "解开的调用和记录的不同");
        }
    }

    private static KXPooledMemStream Write(
        Type result, string method, ReadOnlySpan<Type> types, ReadOnlySpan<object?> args, ReadOnlySpan<object?> members,
        CallInfoReadableConfig? cirConfig, string? tolvar) =>
        Utils.Serialize(
            new() { Method = method, Tolvar = tolvar, TypeRet = result, TypeArgs = types, Args = args, Members = members },
            [], cirConfig);

    private static string[] ToPairs(ParsedCall call, int from, int to)
    {
        var pairs = new string[2 * (to - from)];
        for (var i = from; i < to; i++)
            (pairs[2 * (i - from)], pairs[2 * (i - from) + 1]) = (call.TypeStrs[i], ToJson(call.Objects[i], call.Types[i]));
        return pairs;
    }

    private static string ToJson(object? value, Type type)
    {
        try
        {
            return KXJsonFacade.ToJson(value);
        }
        catch (Exception e)
        {
            DefaultLogger.One.ErrorOnce("[{0}]ToJson失败 :{1}", type.GetSourceName(), e);
            return "ERR";
        }
    }

    /// <summary>Calls with a result of this type.</summary>
    public static class Expect<TRet>
    {
        public static KXPooledMemStream CreateStream(
            string method, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(TRet), method, [], [], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0>(
            string method, T0 arg0, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(TRet), method, [typeof(T0)], [arg0], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1>(
            string method, T0 arg0, T1 arg1, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(TRet), method, [typeof(T0), typeof(T1)], [arg0, arg1], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2>(
            string method, T0 arg0, T1 arg1, T2 arg2, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(TRet), method, [typeof(T0), typeof(T1), typeof(T2)], [arg0, arg1, arg2], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2, T3>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(TRet), method, [typeof(T0), typeof(T1), typeof(T2), typeof(T3)], [arg0, arg1, arg2, arg3], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2, T3, T4>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(TRet), method, [typeof(T0), typeof(T1), typeof(T2), typeof(T3), typeof(T4)], [arg0, arg1, arg2, arg3, arg4], injectedProps, cirConfig, tolvar);

        public static byte[] Serialize(
            string method, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0>(
            string method, T0 arg0, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1>(
            string method, T0 arg0, T1 arg1, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2>(
            string method, T0 arg0, T1 arg1, T2 arg2, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2, T3>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, arg3, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2, T3, T4>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, arg3, arg4, injectedProps, cirConfig, tolvar).ToArrayAndDispose();
    }

    /// <summary>Calls without a result.</summary>
    public static class Void
    {
        public static KXPooledMemStream CreateStream(
            string method, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [], [], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0>(
            string method, T0 arg0, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0)], [arg0], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1>(
            string method, T0 arg0, T1 arg1, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0), typeof(T1)], [arg0, arg1], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2>(
            string method, T0 arg0, T1 arg1, T2 arg2, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0), typeof(T1), typeof(T2)], [arg0, arg1, arg2], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2, T3>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0), typeof(T1), typeof(T2), typeof(T3)], [arg0, arg1, arg2, arg3], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2, T3, T4>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0), typeof(T1), typeof(T2), typeof(T3), typeof(T4)], [arg0, arg1, arg2, arg3, arg4], injectedProps, cirConfig, tolvar);

        public static byte[] Serialize(
            string method, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0>(
            string method, T0 arg0, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1>(
            string method, T0 arg0, T1 arg1, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2>(
            string method, T0 arg0, T1 arg1, T2 arg2, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2, T3>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, arg3, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2, T3, T4>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, arg3, arg4, injectedProps, cirConfig, tolvar).ToArrayAndDispose();
    }
}
