/*
 * Pins down the bytes of calls and replies, so that a change of the format can't slip through.
 * PackedCallTests builds calls with MakeCall, compares them with bytes put together by hand from
 * Texts and Head, and reads them back through Read, which also checks the error code.
 * MethodPackerTests goes through the packer's own entry points and a YAML record. The numbers of
 * RpcStringService and the types added to DorrinContext.Default are shared by the whole process,
 * so the order of tests must not matter.
 */
using System.Text;
using KXFrameWork.DTO;
using KXFrameWork.Rpc.Impl;

namespace Rpc.Tests.Calls;

/// <summary>
/// Classes of one xUnit collection don't run at the same time, which matters because
/// RpcStringService.Setup changes static state.
/// </summary>
[Collection("numbered texts")]
public class PackedCallTests
{
    [ProtoContract]
    public sealed class Move
    {
        [ProtoMember(1)] public int X { get; set; }
        [ProtoMember(2)] public string? Name { get; set; }
    }

    /// <summary>
    /// Runs before the first test, so Move is known by name when a packed call is read.
    /// </summary>
    static PackedCallTests() => DorrinContext.Default.AddAssemblies("test", typeof(PackedCallTests).Assembly);

    /// <summary>
    /// The place of a call as a message: field 1 holds Seq 7, field 2 QueueId 1 and field 3
    /// QueueSeq 3, the values that MakeCall sets.
    /// </summary>
    private static readonly byte[] place = [8, 7, 16, 1, 24, 3];

    private static CallInfoComplex MakeCall(string method = "Play.Go", string? context = null) => new()
    {
        Seq = 7,
        QueueId = 1,
        QueueSeq = 3,
        Tolvar = context,
        Method = method,
        TypeArgs = [typeof(Move), typeof(string)],
        Args = [new Move { X = 5, Name = "阿" }, null],
    };

    /// <summary>
    /// Without a context, or with "default", the head starts with "KXRPCV1"; another context gives
    /// "3" and its name. Then come the method, the counts of 2 arguments and 5 types, and the type
    /// names: the return type, the arguments, then the members, here an int and the place of the
    /// call. The bodies follow, each behind a length of four bytes. Move takes 7: 8, 5 for X, then
    /// 18, 3 and the three bytes of the name. The null argument has length 0.
    /// </summary>
    [Theory]
    [InlineData(null, "KXRPCV1")]
    [InlineData("default", "KXRPCV1")]
    [InlineData("mods", "3", "mods")]
    public void A_plain_head_names_everything_in_words(string? context, params string[] first)
    {
        byte[] expected =
        [
            .. Texts(first), .. Texts("Play.Go"), 2, 0, 0, 0, 5, 0, 0, 0,
            .. Texts("System.Void", typeof(Move).ToString(), "System.String", "System.Int32", typeof(RpcCallAdvInfo).ToString()),
            7, 0, 0, 0, 8, 5, 18, 3, .. "阿"u8,
            0, 0, 0, 0,
            2, 0, 0, 0, 8, 9,
            6, 0, 0, 0, .. place,
        ];
        Assert.Equal(expected, Utils.SerializeToBytes(MakeCall(context: context), [9]));
    }

    [Fact]
    public void A_compact_head_names_it_by_the_numbers_of_the_string_service()
    {
        // "Play.Go" gets no number here, so the calls of MakeCall keep their plain head even when
        // this test ran first.
        RpcStringService.Setup(new Dictionary<int, string>
        {
            [258] = "Numbered", [5] = "System.Int64", [7] = "System.Int16", [9] = typeof(RpcCallAdvInfo).ToString(),
            [65535] = "Last", [65536] = "Behind", [3] = "this.Never",
        });
        // After the text "2" come the method in two bytes, low byte first (2, 1 is 258), one byte
        // each for 1 argument and 3 types, and the types in two bytes each: 7 for the return type,
        // 5 for the argument, 9 for the place.
        byte[] head = [1, (byte)'2', 2, 1, 1, 3, 7, 0, 5, 0, 9, 0];
        // The long 1 takes two bytes; the place has only default values and so length 0.
        byte[] call = [.. head, 2, 0, 0, 0, 8, 1, 0, 0, 0, 0];
        Assert.Equal(call, Pack("Numbered"));
        // A named context changes the start to "4" and the name, 7 bytes, and the other 10 bytes
        // of the head stay: 17 together.
        Assert.Equal([.. Texts("4", "mods"), .. head[2..]], Pack("Numbered", "mods")[..17]);
        // 65535 is the last number that fits into two bytes. 65536 doesn't, "Unknown" has none,
        // and a name that begins with "this." goes in words although it has a number.
        Assert.Equal(Texts("2"), Pack("Last")[..2]);
        foreach (var method in (string[])["Behind", "Unknown", "this.Never"])
            Assert.Equal(Texts("KXRPCV1", method), Pack(method)[..(9 + method.Length)]);

        Assert.Equal("Numbered", Read(call).Method);
        // Turns the number of the method into 77 + 256 = 333, which stands for no text.
        call[2] = 77;
        Assert.Contains("#333", Read(call, ErrorCode.ReadHeadError_MaybeBug).ErrorText);

        static byte[] Pack(string method, string? context = null) => Utils.SerializeToBytes(
            new CallInfoComplexS { Method = method, Tolvar = context, TypeRet = typeof(short), TypeArgs = [typeof(long)], Args = [1L] }, []);
    }

    [Fact]
    public void What_was_packed_is_read_with_the_receivers_arguments_behind_it()
    {
        var call = Read(Utils.SerializeToBytes(MakeCall(), ["token"]), ErrorCode.Success, "seat", 4);
        // Two arguments were sent and the receiver added two more. These go behind the sent ones
        // but before the members, in the arguments as well as in the types.
        Assert.Equal((4, "Play.Go", null), (call.ArgCount, call.Method, call.Tolvar));
        Assert.Equal([typeof(void), typeof(Move), typeof(string), typeof(string), typeof(int), typeof(string), typeof(RpcCallAdvInfo)], call.Types.ToArray());
        var move = (Move)call.Args[0]!;
        Assert.Equal((5, "阿"), (move.X, move.Name));
        Assert.Equal(["seat", 4], call.Args[2..].ToArray());
        Assert.Equal("token", call.Members[0]);
        var place = (RpcCallAdvInfo)call.Members[1]!;
        Assert.Equal((7, 1, 3), (place.CallSeq, place.QueueId, place.QueueSeq));
    }

    /// <summary>
    /// Pairs the expected code with a call that breaks one rule. Lengths of texts carry 7 bits per
    /// byte, so 0xFF four times and 7 make int.MaxValue, and six times 0xFF has no last byte.
    /// Lengths of bodies are plain four-byte integers, where 0xFF, 0xFF, 0xFF, 0x7F is int.MaxValue
    /// and four times 0xFF is -1. Faults in the head, in finding a type and in reading a body have
    /// codes of their own.
    /// </summary>
    public static TheoryData<ErrorCode, byte[]> Damaged => new()
    {
        { ErrorCode.VersionError, Texts("5") },      // another version
        { ErrorCode.UndefinedTolvar, Texts("3", "nowhere", "Go") },      // nobody's context
        { ErrorCode.ReadHeadError_MaybeBug, Texts("KXRPCV1") },      // no method
        { ErrorCode.ReadHeadError_MaybeBug, [.. Texts("KXRPCV1"), 0xFF, 0xFF, 0xFF, 0xFF, 7] },      // a text longer than the call
        { ErrorCode.ReadHeadError_MaybeBug, [.. Texts("KXRPCV1"), 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF] },      // a length without an end
        { ErrorCode.ReadHeadError_MaybeBug, Head(0, 0) },      // no types
        { ErrorCode.ReadHeadError_MaybeBug, Head(0, int.MaxValue, "System.Void") },      // billions of types
        { ErrorCode.ReadHeadError_MaybeBug, Head(0, 100_000, new string[100_000].Select(static _ => "").ToArray()) },      // names without end
        { ErrorCode.ReadHeadError_MaybeBug, Head(2, 2, "System.Void", "System.Int32") },      // more arguments than types
        { ErrorCode.ReadHeadError_MaybeBug, Head(-1, 1, "System.Void") },      // less than no arguments
        { ErrorCode.LoadTypeFailed, Head(1, 2, "System.Void", "No.Such") },      // an unknown type
        { ErrorCode.DeserException, [.. Head(1, 2, "System.Void", "System.String"), 0xFF, 0xFF, 0xFF, 0x7F, 10] },      // a body longer than the call
        { ErrorCode.DeserException, [.. Head(1, 2, "System.Void", "System.String"), 0xFF, 0xFF, 0xFF, 0xFF] },      // a body of less than nothing
        { ErrorCode.DeserException, [.. Head(1, 2, "System.Void", "System.String"), 1, 0, 0, 0, 0xFF] },      // a body that is no such message
        { ErrorCode.DeserException, [.. Head(1, 2, "System.Void", "System.IO.FileInfo"), 2, 0, 0, 0, 10, 0] },      // a type that never travels
    };

    /// <summary>
    /// The reader may not let an exception out, whatever the bytes; Read expects false and the
    /// code.
    /// </summary>
    [Theory]
    [MemberData(nameof(Damaged))]
    public void A_damaged_call_ends_in_a_code(ErrorCode code, byte[] call) => Read(call, code);

    [Fact]
    public void Replies_carry_a_result_or_an_error()
    {
        var (empty, _) = Utils.PackServerReturnBytes(default, default, ErrorCode.Success, null, null);
        // The code in four bytes, the marker "NEWVERSION", then two zeros of four bytes each, as
        // there is nothing to carry.
        Assert.Equal([0, 0, 0, 0, .. Texts("NEWVERSION"), 0, 0, 0, 0, 0, 0, 0, 0], empty);
        Assert.Equal("Success  12 3", Read(Pack([1, 2], [3], ErrorCode.Success, null)));
        Assert.Equal("1001 满了  3", Read(Pack([], [3], (ErrorCode)1001, "满了")));
        Assert.Equal("VersionError   ", Read(Pack([], [], ErrorCode.VersionError, null)));
        // As older servers write them.
        Assert.Equal("NoMethod Go  ", Read([10, 0, 0, 0, .. Texts("Go")]));
        Assert.Equal("Success  123 ", Read([0, 0, 0, 0, 0, 1, 2, 3]));
        // Too short for a code, cut off by two bytes, and with a length of -1. Here reading does
        // throw, unlike with calls.
        foreach (var damaged in (byte[][])[[0, 0], Pack([1, 2], [3], ErrorCode.Success, null)[..^2], [0, 0, 0, 0, .. Texts("NEWVERSION"), 0xFF, 0xFF, 0xFF, 0xFF, 0, 0, 0, 0]])
            Assert.True(Record.Exception(() => Read(damaged)) is EndOfStreamException or ArgumentOutOfRangeException);

        static byte[] Pack(byte[] result, byte[] extras, ErrorCode code, string? text) =>
            Utils.PackServerReturnBytes(Rent(result), Rent(extras), code, text, null).Reply;

        static BufferFromPool Rent(byte[] bytes)
        {
            var rented = BufferFromPool.Rent("test", bytes.Length);
            rented.Append(bytes);
            return rented;
        }

        static string Read(byte[] reply)
        {
            // Added to, not set, so a reply that ran both callbacks or one of them twice would
            // show up in the text.
            string? outcome = null;
            Utils.ProcessServerReturnBytes(reply,
                (code, text, extras, _) => outcome += $"{code} {text}  {string.Concat(extras.ToArray())}",
                (result, extras) => outcome += $"Success  {string.Concat(result.ToArray())} {string.Concat(extras.ToArray())}");
            return outcome!;
        }
    }

    [Fact]
    public void An_argument_that_cannot_travel_fails_the_writing()
    {
        var call = MakeCall();
        // Three arguments for the two types that MakeCall declares.
        call.Args = [new Move(), "", 1];
        Assert.Throws<MWCodeBugException>(() => Utils.Serialize(call, []));
        // The count fits now, but a FileInfo stands where a string is declared.
        call.Args = [new Move(), new FileInfo("x")];
        Assert.ThrowsAny<Exception>(() => Utils.Serialize(call, []));
    }

    private static ParsedCall Read(byte[] bytes, ErrorCode code = ErrorCode.Success, params object?[] extraArgs)
    {
        var call = new ParsedCall();
        // Parse must return true exactly when success is expected. No runner is asked for, so a
        // call can be read without a service for its method.
        Assert.Equal(code == ErrorCode.Success, RpcService.Parse(call, bytes, extraArgs, [], needRunner: false));
        Assert.Equal(code, call.ErrorCode);
        return call;
    }

    /// <summary>
    /// Both counts are given apart from the names, so that they can contradict them.
    /// </summary>
    private static byte[] Head(int args, int types, params string[] names) =>
        [.. Texts("KXRPCV1", "Go"), .. BitConverter.GetBytes(args), .. BitConverter.GetBytes(types), .. Texts(names)];

    /// <summary>
    /// Writes each text behind its length in UTF-8 bytes: "Go" becomes 2, 'G', 'o'. The length has
    /// to stay below 128, since one byte holds it.
    /// </summary>
    private static byte[] Texts(params string[] texts) =>
        [.. texts.SelectMany(static one => (byte[])[(byte)Encoding.UTF8.GetByteCount(one), .. Encoding.UTF8.GetBytes(one)])];
}

public class MethodPackerTests
{
    /// <summary>
    /// Binds the JSON and YAML tools before a test uses the packer, which writes values in these
    /// forms.
    /// </summary>
    static MethodPackerTests()
    {
        Solo<INJson, NJsonImpl>.Bind();
        Solo<IYamlTool, YamlToolImpl>.Bind();
    }

    [Fact]
    public void The_self_tests_pass()
    {
        MethodPacker.YamlSelfTest();
        DorrinContext.Default.SelfTest();
    }

    [Fact]
    public void Calls_are_recorded_read_and_sent_again()
    {
        using var record = new StringWriter();
        // Both calls are recorded through this one config, so the writer ends up with a single
        // YAML array of two entries.
        var config = CallInfoReadableConfig.SWInArrayOnly(record);
        var first = MethodPacker.Void.Serialize<string, int, string?>("Play.Draw", "千山鸟飞绝", 7, null, ["token"], config, "default");
        var second = MethodPacker.Expect<string>.Serialize("Play.Name", [], config, null);

        var calls = YamlTool.FromYaml<CallInfoReadable[]>(record.ToString())!;
        // Packing the record again has to give the very same bytes, with the members and the null
        // argument included.
        Assert.Equal(first, MethodPacker.Pack(calls[0], DorrinContext.Default));
        Assert.Equal(second, MethodPacker.Pack(calls[1], DorrinContext.Default));

        var read = MethodPacker.UnPack(null, first);
        // Type and value take turns in this list, so four entries are two arguments; the values
        // are written as JSON.
        Assert.Equal(["System.String", "\"千山鸟飞绝\"", "System.Int32", "7"], read.TypeArgPairs![..4]);
        Assert.Equal(["System.String", "\"token\""], read.TypeMemberPairs![..2]);
        // The call was packed for "default", which the plain head doesn't name, so null comes
        // back.
        Assert.Equal(("Play.Draw", "System.Void", null), (read.Method, read.RetType, read.Tolvar));
        // The bytes are a text of one character that is no known version.
        Assert.Equal("解开Method包失败：[VersionError] ", Assert.Throws<Exception>(() => MethodPacker.UnPack(null, new byte[] { 1, 5 })).Message);
    }
}
