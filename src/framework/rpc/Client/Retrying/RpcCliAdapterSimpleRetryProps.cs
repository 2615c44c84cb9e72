namespace KXFrameWork.Rpc.Control;

/// <summary>How stubborn a <see cref="RpcCliSmart"/> is.</summary>
public class RpcCliAdapterSimpleRetryProps
{
    /// <summary>A call whose link broke is sent again once more than this.</summary>
    public int CallRetryCount { get; set; } = 3;

    /// <summary>For each address of the server, before the application is asked whether to go on.</summary>
    public int ConnectRetryCount { get; set; } = 3;

    /// <summary>Between two tries to connect, in milliseconds.</summary>
    public int ConnectRetryDalayMS { get; set; } = 1000;
}
