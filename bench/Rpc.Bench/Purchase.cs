namespace Rpc.Bench;

/// <summary>About 200 bytes, as a call to a server has.</summary>
[ProtoContract]
public sealed class Purchase
{
    [ProtoMember(1)] public int ItemId { get; set; } = 1024;
    [ProtoMember(2)] public int Count { get; set; } = 3;
    [ProtoMember(3)] public string? Shop { get; set; } = new('s', 60);
    [ProtoMember(4)] public string? Note { get; set; } = new('n', 120);
    [ProtoMember(5)] public double Price { get; set; } = 12.5;
}
