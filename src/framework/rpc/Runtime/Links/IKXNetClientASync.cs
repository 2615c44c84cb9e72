namespace KXFrameWork.Net;

/// <summary>A link that runs as a task.</summary>
public interface IKXNetClientASync : IPlayerLinkClient, IPlayerLinkAsync
{
    /// <inheritdoc cref="IPlayerLinkClientSync.Connect"/>
    /// <returns>The main task.</returns>
    Task RunAsync(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv);
}
