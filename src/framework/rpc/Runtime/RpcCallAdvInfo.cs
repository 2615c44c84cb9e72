using KXProtoBuf;

namespace KXFrameWork.DTO;

/// <summary>The place of a call among those of its client. It travels with each call, and services can have it injected.</summary>
[ProtoContract]
public sealed class RpcCallAdvInfo
{
    [ProtoMember(1)] public int CallSeq { get; set; }
    [ProtoMember(2)] public int QueueId { get; set; }
    [ProtoMember(3)] public int QueueSeq { get; set; }
}

/// <summary>What runs. Services can have it injected.</summary>
public sealed class RpcServiceAdvInfo
{
    public required ServiceMethod CurrentMethod { get; init; }
}
