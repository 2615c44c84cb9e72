namespace K7.ServerAPI;

public static class ServerApiEx_999
{
    /// <summary>What ten prayers take.</summary>
    public static Task<int> BuyTenZhuzi(this GameHostApi api) => api.BuyTenZhuzi("祈福灵珠");
}
