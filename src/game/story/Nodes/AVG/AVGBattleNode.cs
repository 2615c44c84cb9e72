using K7.BattleSystem.ServerShared;
using RV58.Bean;

namespace Scripts.GameMap.EventsGraph;

/// <summary>
/// A fight: the player's first formation, filled up where it lacks somebody, against those whom the author names. Afterwards the
/// player is back where he stood.
/// </summary>
[OutPort("win", "fail")]
public sealed class AVGBattleNode : K7BaseNode
{
    private const string Field = "Default";
    private const int Full = 4;

    public RoleSelector[] PlayerRoles = [];
    public SkillSelector[] PlayerSkills = [];
    public RoleSelector[] EnemyRoles = [];
    public SkillSelector[] EnemySkills = [];

    /// <summary>Begins a battle on that field; the answer comes once, true for a victory. The game's screens say how.</summary>
    public static Action<string, ClientTeamInfo, ClientTeamInfo, Action<bool>> Begin { get; set; } = static (_, _, _, _) =>
        throw new InvalidOperationException("没有人知道怎么开始战斗");

    public override async Task<Node?> Play()
    {
        var data = K7NodeGraph.Runtime ?? throw new InvalidOperationException("还没有登录，无法战斗");
        var player = new ClientTeamInfo { TeamId = 0, IsAI = false };
        player.Roles.AddRange(data.GetDeckRoleCards(0).Where(IsThere).Select(key => new ClientRoleInfo(key, Level(data, key))));
        FillUp(player.Roles, PlayerRoles.Select(role => role.ToRoleInfo()), role => role.RoleKey);
        player.Cards.AddRange(data.GetDeckSkillCards(0).Where(IsThere).Select(key => new ClientCardInfo(key, Level(data, key))));
        FillUp(player.Cards, PlayerSkills.Select(skill => skill.ToSkillInfo()), card => card.CardKey);
        var enemy = new ClientTeamInfo { TeamId = 1, IsAI = true };
        enemy.Roles.AddRange(EnemyRoles.Select(role => role.ToRoleInfo()));
        enemy.Cards.AddRange(EnemySkills.Select(skill => skill.ToSkillInfo()));

        return FirstNodeOfPort(await MapJourney.Away(() => Fight(player, enemy)) ? "win" : "fail");
    }

    private static Task<bool> Fight(ClientTeamInfo player, ClientTeamInfo enemy)
    {
        var end = new TaskCompletionSource<bool>();
        Begin(Field, player, enemy, isWin => end.TrySetResult(isWin));
        return end.Task;
    }

    /// <summary>An update may have taken a card out of the game.</summary>
    private static bool IsThere(string key) => Gamecard.GetCard(key) is not null;

    private static int Level(GameData data, string key) => data.GetGameCardByKey(key) is { } card ? data.GetCurLevel(card) : 1;

    /// <summary>Nobody comes twice.</summary>
    private static void FillUp<T>(List<T> team, IEnumerable<T> others, Func<T, string?> key) =>
        team.AddRange(others.ExceptBy(team.Select(key).ToList(), key).Take(Math.Max(0, Full - team.Count)).ToList());

    public struct RoleSelector
    {
        [NamedIn("*/RoleAsset/*")] public string Key;
        public int Level;

        public readonly ClientRoleInfo ToRoleInfo() => new(Key, Level);
    }

    public struct SkillSelector
    {
        [NamedIn("*/CardAsset/*")] public string Key;
        public int Level;

        public readonly ClientCardInfo ToSkillInfo() => new(Key, Level);
    }
}
