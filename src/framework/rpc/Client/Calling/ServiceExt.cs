namespace KXFrameWork.Rpc;

public static class ServiceExt
{
    /// <summary>The client as one of the services that it reaches: <c>client.AsApi&lt;RoomApi&gt;().Enter("大厅", 3)</c>.</summary>
    public static T AsApi<T>(this IRpcClient rcRpcClient) where T : IServiceWrapper, new() => new() { RpcClient = rcRpcClient };
}
