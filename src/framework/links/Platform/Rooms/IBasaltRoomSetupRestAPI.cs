namespace KXFrameWork.Basalt;

/// <summary>What the way to a room needs of the platform. Failures are <see cref="BasaltRoomSetupException"/>s.</summary>
public interface IBasaltRoomSetupRestAPI : ISolo
{
    Promise LoginForeign(IKXLogger logger, object secret);
    Promise CreateJoinRoom(IKXLogger logger, string roomName);
    Promise<GetRoomListResponse> GetRoomList(IKXLogger logger);
}
