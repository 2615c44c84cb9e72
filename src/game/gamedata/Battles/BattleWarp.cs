using RV58.Server.Shared;
using K7.BattleGUI;

namespace Scripts.GUI.Logic;

/// <summary>An order for a battle: who fights whom, where, and what happens afterwards.</summary>
public sealed class BattleWarp
{
    public ClientTeamInfo? Player;

    /// <summary>Levels bring their own enemies.</summary>
    public ClientTeamInfo? Enemy;

    // Ranked battles, and replays of them. Whose index is 0 stands at the left.
    public RoomInfo? RoomInfo;
    public RoomPlayerInfo? MeInfo;
    public RoomPlayerInfo? EnemyInfo;

    public Type BattleType;

    /// <summary>The key of the level, or of the whole battle on a journey.</summary>
    public string? BattleKey;

    public string? Param;

    /// <summary>The battle is decided, but the player still looks at the field. Who keeps the result hears of it now, in case the game is closed there.</summary>
    public Action<bool, BattleResultInfo>? Decided;

    /// <summary>Gets whether the player won, and how everything stood, once he is back where he was.</summary>
    public Action<bool, BattleResultInfo>? FinishCallback;

    /// <summary>The battle couldn't begin.</summary>
    public Action? CalledOff;

    // Replays.
    public byte[]? RecordData;
    public int ControlTeamId;

    public enum Type
    {
        PVE = 0,
        InfinityTower = 1,
        Farm = 2,
        PVP = 3,
        Leitai = 4,
        LeitaiPractice = 5,
        Record = 6,
        Roguelike = 7,
    }

    /// <param name="battleType">PVE, InfinityTower or Farm.</param>
    public static BattleWarp CreateCustomBattle(ClientTeamInfo player, int battleType, string levelKey, Action<bool>? callback) =>
        new() { Player = player, BattleType = (Type)battleType, BattleKey = levelKey, FinishCallback = Winner(callback) };

    public static BattleWarp CreatePVPBattle(
        ClientTeamInfo player, ClientTeamInfo enemy, RoomInfo roomInfo, RoomPlayerInfo roomPlayerInfo, RoomPlayerInfo enemyInfo, Action<bool>? callback) => new()
    {
        Player = player, Enemy = enemy, RoomInfo = roomInfo, MeInfo = roomPlayerInfo, EnemyInfo = enemyInfo, BattleType = Type.PVP, FinishCallback = Winner(callback),
    };

    public static BattleWarp CreateLeitaiBattle(ClientTeamInfo player, ClientTeamInfo enemy, Action<bool>? callback) =>
        new() { Player = player, Enemy = enemy, BattleType = Type.Leitai, FinishCallback = Winner(callback) };

    public static BattleWarp CreateLeitaiPracticeBattle(ClientTeamInfo player, ClientTeamInfo enemy, Action<bool>? callback) =>
        new() { Player = player, Enemy = enemy, BattleType = Type.LeitaiPractice, FinishCallback = Winner(callback) };

    /// <param name="controlTeamId">The side from which it is watched.</param>
    public static BattleWarp CreateRecordBattle(byte[] recordData, ClientTeamInfo playerA, ClientTeamInfo playerB, Action<bool>? callback, int controlTeamId) => new()
    {
        RecordData = recordData, Player = playerA, Enemy = playerB, ControlTeamId = controlTeamId, BattleType = Type.Record, FinishCallback = Winner(callback),
    };

    public static BattleWarp CreateRogueBattle(
        ClientTeamInfo player, ClientTeamInfo enemy, string battlekey, string? param, Action<bool, BattleResultInfo>? callback) =>
        new() { Player = player, Enemy = enemy, BattleKey = battlekey, Param = param, BattleType = Type.Roguelike, FinishCallback = callback };

    private static Action<bool, BattleResultInfo> Winner(Action<bool>? callback) => (isWin, _) => callback?.Invoke(isWin);
}
