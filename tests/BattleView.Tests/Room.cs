using K7.BattleSystem.ServerShared;
using RV58.Server.Shared;

namespace K7.BattleGUI.Tests;

/// <summary>A battle of which nothing comes by itself. It keeps the calls that the screen sends.</summary>
public sealed class Room : IBattleAgentV2
{
    /// <summary>"TryPlayCard" …, oldest first.</summary>
    public List<string> Sent { get; } = [];

    /// <summary>Answers a call at once.</summary>
    public Action<string>? Answer { get; set; }

    public bool HasQuit { get; private set; }

    public void SendPackedMethod(byte[] data)
    {
        Sent.Add(KXFrameWork.Rpc.MethodPacker.ReadMethod(data)!.Split('.')[^1]);
        Answer?.Invoke(Sent[^1]);
    }

    public bool IsConnected() => !HasQuit;
    public void Quit() => HasQuit = true;
    public void Update() { }
    public void InitRoom(RoomInfo info, RoomPlayerInfo pInfo) { }

    public Task StartBattle(string bfKey, int battleType, ClientTeamInfo? leftTeamInfo, ClientTeamInfo? rightTeamInfo, string? param) => Task.CompletedTask;
}
