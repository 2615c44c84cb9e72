using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

/// <summary>The server calls a method of the client.</summary>
[ProtoContract]
public sealed class ServerCall
{
    [ProtoMember(1)] public int SeqId { get; set; }
    [ProtoMember(2)] public string MethodName { get; set; } = "";
    [ProtoMember(3)] public string ArgType { get; set; } = "";
    [ProtoMember(4)] public string ResultType { get; set; } = "";
    [ProtoMember(5)] public byte[]? ArgBuffer { get; set; }

    /// <summary>The name of its handler.</summary>
    public string Signiture => GenSigniture(MethodName, ArgType, ResultType);

    public static string GenSigniture(string method, string arg, string result) => $"{result} {method}({arg})";
    public static string GenSigniture<T, TR>(string method) => GenSigniture(method, typeof(T).FullName!, typeof(TR).FullName!);
}

[ProtoContract]
public sealed class ServerCallReturn
{
    [ProtoMember(1)] public int SeqId { get; set; }
    [ProtoMember(2)] public byte[]? ResultBuffer { get; set; }

    /// <summary>Why there is no result.</summary>
    [ProtoMember(3)] public string? ErrorInfo { get; set; }
}

[ProtoContract]
public sealed class EchoMsg
{
    [ProtoMember(1)] public string Message { get; set; } = "";

    public override string ToString() => $"EchoMsg[{Message}]";
}

[ProtoContract]
public sealed class GetSecret
{
    /// <summary>Milliseconds to wait before.</summary>
    [ProtoMember(1)] public int State { get; set; }
}

[ProtoContract]
public sealed class DisconnectCmd
{
    [ProtoMember(1)] public string Reason { get; set; } = "";
}

[ProtoContract]
[ProtoInclude(2, typeof(TestSubMessage1))]
[ProtoInclude(3, typeof(TestSubMessage2))]
public class TestBaseMessage;

[ProtoContract]
public sealed class TestSubMessage1 : TestBaseMessage
{
    [ProtoMember(1)] public string Addr { get; set; } = "";
}

[ProtoContract]
public sealed class TestSubMessage2 : TestBaseMessage
{
    [ProtoMember(1)] public string Tel { get; set; } = "";
}
