using K7.BattleGUI;
using K7.BattleSystem.ServerShared;
using RV58.Server.Shared;

namespace K7.Battle;

/// <summary>Brings a battle that runs in a room to the screen, and what the player does into the room.</summary>
public abstract class RoomClientBase : IBattleAgentV2
{
    private static readonly IKXLogger _logger = KXLogManager.GetLogger(nameof(RoomClientBase));

    private readonly RoomLink room;
    private RoomCalls? calls;

    protected RoomClientBase() => room = new(_logger, ProcessRoomMsg, OnJoinRoomError) { PatienceSeconds = 10 };

    public int Uid => room.Uid;
    public bool Connected => room.IsConnected;

    /// <summary>The room's calls run here.</summary>
    protected abstract object MethodExecutorThis { get; }

    public void InitRoom(RoomInfo info, RoomPlayerInfo pInfo) => room.Init(info, pInfo);

    /// <summary>Joins the room, which knows everything else.</summary>
    public Task StartBattle(string bfKey, int battleType, ClientTeamInfo? leftTeamInfo, ClientTeamInfo? rightTeamInfo, string? param)
    {
        room.Join();
        return Task.CompletedTask;
    }

    public void SendPackedMethod(byte[] data) => room.Send(new MethodMessage { Data = data });

    public void Update() => room.Update();
    public bool IsConnected() => Connected;
    public void Quit() => Close();
    public void Close() => room.Close();

    protected virtual void ProcessRoomMsg(RoomMsgBase message)
    {
        if (message is MethodMessage call)
            (calls ??= new(MethodExecutorThis.GetType())).Run(call, MethodExecutorThis, _logger);
    }

    /// <summary>The room can't be reached, or not any more.</summary>
    protected virtual void OnJoinRoomError() => Close();
}

/// <summary>The agent of ranked battles.</summary>
public sealed class SPvpBRClientV2 : RoomClientBase
{
    /// <summary>Nobody will hear how the battle ends.</summary>
    public event Action? Lost;

    protected override object MethodExecutorThis => BattleView.I!;

    protected override void OnJoinRoomError()
    {
        base.OnJoinRoomError();
        Lost?.Invoke();
    }
}

/// <summary>In the scene that a program starts with, it says that battles run in the program itself unless somebody chooses otherwise.</summary>
public sealed class IsFakeServer : Component;
