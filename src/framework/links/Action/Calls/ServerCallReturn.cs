/*
 * Answers the ServerCall with the same SeqId, by a result or an error text; a null result travels
 * as an empty buffer.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract]
public sealed class ServerCallReturn
{
    [ProtoMember(1)] public int SeqId { get; set; }
    [ProtoMember(2)] public byte[]? ResultBuffer { get; set; }

    /// <summary>Why there is no result.</summary>
    [ProtoMember(3)] public string? ErrorInfo { get; set; }
}
