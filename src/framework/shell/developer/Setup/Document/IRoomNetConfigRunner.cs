namespace KXFrameWork.Common;

/// <summary>Takes what the remote configuration says of room networks.</summary>
public interface IRoomNetConfigRunner
{
    void OnRoomNetConfigRemoteGot(KXRemoteConfigDTO config);
}
