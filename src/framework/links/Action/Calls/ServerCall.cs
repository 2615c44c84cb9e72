/*
 * Describes a call from the server by method, type names and serialized argument; the answer
 * repeats its SeqId.
 */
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

    /// <summary>
    /// "Add" from System.Int32 to System.String gives "System.String Add(System.Int32)".
    /// </summary>
    public static string GenSigniture(string method, string arg, string result) => $"{result} {method}({arg})";
    /// <summary>
    /// Has to match the type names in the message exactly, or the handler isn't found.
    /// </summary>
    public static string GenSigniture<T, TR>(string method) => GenSigniture(method, typeof(T).FullName!, typeof(TR).FullName!);
}
