using K7.Battle;
using RV58.Server.Shared;

namespace RV58.ServerAPI;

/// <summary>A player in a room, as long as its object is there. The room's calls run on the component itself.</summary>
public abstract class RoomClientMB : Component
{
    private static readonly IKXLogger _logger = KXLogManager.GetLogger("RoomClient");

    private readonly RoomLink room;
    private RoomCalls? calls;

    protected RoomClientMB() => room = new(_logger, ProcessRoomMsg, JoinRoomError);

    public int Uid => room.Uid;

    public void InitRoom(RoomInfo info, RoomPlayerInfo pInfo) => room.Init(info, pInfo);
    public void JoinRoom() => room.Join();
    public bool IsConnected() => room.IsConnected;
    public void SendPackedMethod(byte[] data) => SendMsg(new MethodMessage { Data = data });
    public void SendMsg(RoomMsgBase msg) => room.Send(msg);

    public void Close()
    {
        room.Close();
        this.Alive()?.Owner.Destroy();
    }

    protected virtual void ProcessRoomMsg(RoomMsgBase message)
    {
        if (message is MethodMessage call)
            (calls ??= new(GetType())).Run(call, this, _logger);
    }

    /// <summary>The room can't be reached, or not any more.</summary>
    protected virtual void JoinRoomError() => Close();

    protected override void OnUpdate() => room.Update();
    protected override void OnDestroyed() => room.Close();
}
