namespace RpcSample;

/// <summary>Runs at the server. A new one is made for each call.</summary>
[KXService("Inn")]
public sealed class InnService
{
    /// <summary>The client that calls.</summary>
    [KXInject] public RpcServerSession? Guest { get; set; }

    [KXSMethodLong]
    public static string Welcome(string name, int companions) => $"{name}，{companions + 1}位里面请";

    [KXSMethodLong]
    public static int Pay(int coins) => coins >= 10 ? coins - 10 : throw new RpcException(1001, "钱不够");

    [KXSMethodLong]
    public async Task Order(string dish) => await Guest!.NotifyAsync("GuestService.Serve", dish + "来了！");
}
