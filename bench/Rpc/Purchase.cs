/*
 * Holds the argument that the call benchmarks send, and a service that adds up numbers taken from
 * its three arguments.
 */
namespace Rpc.Bench;

/// <summary>About 200 bytes, as a call to a server has.</summary>
[ProtoContract]
public sealed class Purchase
{
    [ProtoMember(1)] public int ItemId { get; set; }
    [ProtoMember(2)] public int Count { get; set; }
    [ProtoMember(3)] public string? Shop { get; set; }
    [ProtoMember(4)] public string? Note { get; set; }
    [ProtoMember(5)] public double Price { get; set; }

    /// <summary>
    /// In plain protobuf the members take 3 + 2 + 62 + 122 + 9 = 198 bytes, headers included.
    /// </summary>
    public static Purchase Create() => new() { ItemId = 1024, Count = 3, Shop = new('s', 60), Note = new('n', 120), Price = 12.5 };
}

[KXService]
public sealed class ShopService
{
    private int sum;

    [KXSMethodLong] public int Add(int count, string shop, Purchase purchase) => sum += count + shop.Length + purchase.Count;
}
