namespace KXFrameWork.Net;

/// <summary>A link that runs on its own threads.</summary>
public interface IPlayerLinkClientSync : IPlayerLinkClient
{
    /// <param name="serverEndPoint">A <see cref="SimpleServerEndPoint"/> as JSON.</param>
    /// <param name="handShakeData">What the server decides on, see <see cref="RoomService.RoomClientHandShakeData"/>.</param>
    /// <param name="hv">Looks at the server's answer; false abandons the connection.</param>
    /// <param name="onThreadExit">Gets the last status.</param>
    void Connect(
        string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv,
        Action<IPlayerLinkClient, PlayerLinkStatus>? onThreadExit);
}
