using System.Runtime.InteropServices;
using KXProtoBuf;

namespace KXFrameWork.Rpc.Impl;

// Packed calls, as Utils writes them, and readable ones. What is wrong with a call ends in a code for its sender. Counts and
// lengths make room for nothing that isn't there.
public sealed partial class RpcService
{
    /// <summary>No method has nearly as many arguments.</summary>
    private const int MostTypes = 1000;

    private static readonly HeadCounts parseCounts = new();
    private static long totalReadSize;

    /// <summary>Bytes of all calls so far.</summary>
    public static long TotalReadSize => Interlocked.Read(ref totalReadSize);

    internal static string ParseCounts => parseCounts.ToString();

    // Calls by their head: plain, compact, the same two with a context, and those of no known kind.
    public static long V1ParseCount => parseCounts.V1;
    public static long V2ParseCount => parseCounts.V2;
    public static long V3ParseCount => parseCounts.V3;
    public static long V4ParseCount => parseCounts.V4;
    public static long VXParseCount => parseCounts.VX;

    /// <summary>Reads whichever form there is.</summary>
    /// <inheritdoc cref="Parse(ParsedCall, ReadOnlyMemory{byte}, ReadOnlySpan{object?}, ReadOnlySpan{Type}, bool)"/>
    public static bool ParseEx(
        ParsedCall call, ReadOnlyMemory<byte> input, CallInfoReadable? cir, ReadOnlySpan<object?> extraArgs,
        ReadOnlySpan<Type> extraArgTypes, bool needRunner) =>
        cir is null
            ? Parse(call, input, extraArgs, extraArgTypes, needRunner)
            : Parse(call, cir, extraArgs, extraArgTypes, needRunner);

    /// <param name="extraArgs">The receiver's own, behind those of the caller.</param>
    /// <param name="extraArgTypes">As the method declares them; without these, as they are.</param>
    /// <param name="needRunner">Looks for the method, too.</param>
    public static bool Parse(
        ParsedCall call, ReadOnlyMemory<byte> input, ReadOnlySpan<object?> extraArgs, ReadOnlySpan<Type> extraArgTypes,
        bool needRunner)
    {
        Check(extraArgs, extraArgTypes);
        Interlocked.Add(ref totalReadSize, input.Length);
        var reader = new PackedReader(input.Span);
        if (Count(reader.ReadName()) is not (true, var plain, var withTolvar))
            return call.Fail(ErrorCode.VersionError);
        try
        {
            if (withTolvar && !TryReadTolvar(call, ref reader))
                return call.Fail(ErrorCode.UndefinedTolvar);
            call.Method = SmartReadString(ref reader, plain);
            call.ArgCount = SmartReadIntOrByte(ref reader, plain);
            var typeCount = SmartReadIntOrByte(ref reader, plain);
            if (typeCount < 1)
                return call.Fail(ErrorCode.ReadHeadError_MaybeBug, "typeCount<=0");
            if (call.ArgCount < 0 || call.ArgCount >= typeCount || typeCount > Math.Min(reader.Left, MostTypes))
                return call.Fail(ErrorCode.ReadHeadError_MaybeBug, "argCount " + call.ArgCount + ", typeCount " + typeCount);
            MakeRoom(call, typeCount, extraArgs, extraArgTypes);
            foreach (ref var name in call.TypeStrs)
                name ??= SmartReadString(ref reader, plain);
        }
        catch (Exception e)
        {
            return call.Fail(ErrorCode.ReadHeadError_MaybeBug, e.ToString());
        }
        return CheckRunner(call, needRunner) && LoadTypes(call) && ReadBodies(call, input, ref reader, extraArgs.Length) && call.Succeed();
    }

    /// <inheritdoc cref="Parse(ParsedCall, ReadOnlyMemory{byte}, ReadOnlySpan{object?}, ReadOnlySpan{Type}, bool)"/>
    public static bool Parse(
        ParsedCall call, CallInfoReadable cir, ReadOnlySpan<object?> extraArgs, ReadOnlySpan<Type> extraArgTypes, bool needRunner)
    {
        Check(extraArgs, extraArgTypes);
        var (args, members) = (cir.TypeArgPairs ?? [], cir.TypeMemberPairs ?? []);
        (call.Tolvar, call.Method, call.ArgCount) = (cir.Tolvar, cir.Method, args.Length / 2);
        MakeRoom(call, 1 + args.Length / 2 + members.Length / 2, extraArgs, extraArgTypes);
        string[] pairs = [cir.RetType, "", .. args, .. members];
        var next = 0;
        foreach (ref var name in call.TypeStrs)
            name ??= pairs[2 * next++];
        if (!CheckRunner(call, needRunner) || !LoadTypes(call))
            return false;
        next = 1;
        for (var i = 1; i < call.Objects.Length; i++)
            if (!IsExtra(call, i, extraArgs.Length))
                call.Objects[i] = KXJsonFacade.FromJson(pairs[2 * next++ + 1], call.Types[i]);
        return call.Succeed();
    }

    private static (bool Known, bool Plain, bool WithTolvar) Count(string marker)
    {
        (bool Known, bool Plain, bool WithTolvar) head = marker switch
        {
            Utils.PlainMarker => (true, true, false),
            Utils.CompactMarker => (true, false, false),
            Utils.PlainMarkerWithContext => (true, true, true),
            Utils.CompactMarkerWithContext => (true, false, true),
            _ => default,
        };
        if (head.Known)
            parseCounts.Count(head.Plain, head.WithTolvar);
        else
            parseCounts.CountUnknown();
        return head;
    }

    private static bool TryReadTolvar(ParsedCall call, ref PackedReader reader)
    {
        call.Tolvar = reader.ReadName();
        if (call.Context is { } given && given.Name != call.Tolvar)
            throw new MWCodeBugException("TolvarContext和Packed中的不一致");
        call.Context ??= TolvarContext.FindContext(call.Tolvar);
        return call.Context is not null;
    }

    internal static string SmartReadString(ref PackedReader reader, bool plain) =>
        plain ? reader.ReadName() : RpcStringService.GetNameOrThrow(reader.ReadShort());

    private static int SmartReadIntOrByte(ref PackedReader reader, bool plain) => plain ? reader.ReadInt() : reader.ReadByte();

    private static void Check(ReadOnlySpan<object?> extraArgs, ReadOnlySpan<Type> extraArgTypes) => Mini.ThrowIfTrue(
        extraArgTypes.Length > 0 && extraArgTypes.Length != extraArgs.Length,
        "程序编写错误，(extraArgTypes的长度和extraArgs长度不同)");

    /// <summary>Puts the receiver's arguments behind those of the call, with their types.</summary>
    private static void MakeRoom(
        ParsedCall call, int typeCount, ReadOnlySpan<object?> extraArgs, ReadOnlySpan<Type> extraArgTypes)
    {
        call.MakeRoom(typeCount + extraArgs.Length);
        for (var i = 0; i < extraArgs.Length; i++)
        {
            var place = ++call.ArgCount;
            var type = extraArgTypes.IsEmpty ? extraArgs[i]!.GetType() : extraArgTypes[i];
            (call.TypeStrs[place], call.Types[place], call.Objects[place]) = (type.ToString(), type, extraArgs[i]);
        }
    }

    private static bool IsExtra(ParsedCall call, int place, int extraCount) => place <= call.ArgCount && place > call.ArgCount - extraCount;

    private static bool LoadTypes(ParsedCall call)
    {
        var registry = call.Context!.MContext;
        for (var i = 0; i < call.Types.Length; i++)
            if ((call.Types[i] ??= registry.LoadTypeCached(call.TypeStrs[i])!) is null)
                return call.Fail(ErrorCode.LoadTypeFailed, call.TypeStrs[i] + "@" + registry.Name);
        return true;
    }

    private static bool ReadBodies(ParsedCall call, ReadOnlyMemory<byte> input, ref PackedReader reader, int extraCount)
    {
        var source = MemoryMarshal.TryGetArray(input, out var array) ? array : input.ToArray();
        for (var i = 1; i < call.Objects.Length; i++)
        {
            if (IsExtra(call, i, extraCount))
                continue;
            var length = reader.ReadInt();
            try
            {
                call.Body.Reset(source.Array!, source.Offset + reader.Position, reader.Take(length).Length);
                call.Objects[i] = DirectProtoBufTools.Deserialize(call.Body, call.Types[i]);
            }
            catch (Exception e)
            {
                return call.Fail(ErrorCode.DeserException, e.ToString());
            }
        }
        return true;
    }
}
