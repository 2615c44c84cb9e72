using RV58.Server.Shared;

namespace K7.BattleGUI;

/// <summary>
/// Stands between the battle screen and whoever runs the battle: this process, or a room. Both speak in packed calls. One agent
/// serves one battle.
/// </summary>
public interface IBattleAgentV2
{
    /// <summary>The room to join, and who joins it.</summary>
    void InitRoom(RoomInfo info, RoomPlayerInfo pInfo);

    /// <summary>Something that the player does.</summary>
    void SendPackedMethod(byte[] data);

    /// <summary>Runs the calls that have come for the screen. The screen asks for it in each frame while there is a link.</summary>
    void Update();

    bool IsConnected();
    void Quit();

    /// <summary>Ends when the start is under way, not when the battle is over.</summary>
    Task StartBattle(string bfKey, int battleType, ClientTeamInfo? leftTeamInfo, ClientTeamInfo? rightTeamInfo, string? param);
}

/// <summary>How everything stood when a battle was over.</summary>
public sealed class BattleResultInfo
{
    public FieldInfo? FieldInfo { get; init; }
    public Dictionary<int, TeamInfo> TeamInfoDic { get; init; } = [];
    public Dictionary<int, RoleInfo> RoleInfoDic { get; init; } = [];
    public Dictionary<int, CardInfo> CardInfoDic { get; init; } = [];
}
