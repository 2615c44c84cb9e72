using System.Globalization;

namespace K7.BattleSystem;

/// <summary>Fills a battle with what its key says: the enemies of a tower floor, of a farm field, of a scene of the story.</summary>
public sealed class BattlePveSystem(BattleInstance battle) : BattleSystemBase(battle)
{
    private const int PlayerX = -6;
    private const int EnemyX = 8;

    /// <summary>What the battle was told: "Round", "DefaultLv" and whatever its scripts read.</summary>
    public Dictionary<string, string> ClientDefineVars { get; } = [];

    /// <param name="bfKey">"BattlePvp", "BattleLeitai" …, or "BattlePve#" and what to fight there.</param>
    /// <param name="param">"Round#3,DefaultLv#20".</param>
    public void SetUp(string bfKey, string? param)
    {
        Define(param);
        switch (bfKey)
        {
            case "BattleTest" or "BattlePvp" or "BattleLeitaiPractice":
                StartPvpBattle();
                break;
            case "UnitTest":
                // BattleUnitTestSystem brings everybody along.
                break;
            case "BattleLeitai":
                StartLeitaiBattle();
                break;
            default:
                if (bfKey.StartsWith("BattlePve", StringComparison.Ordinal)
                    && bfKey.Split('#', StringSplitOptions.RemoveEmptyEntries) is [_, var inner, ..])
                    bfKey = inner;
                Choose(BattleEnum.BattleMode.PveNormal, BattleEnum.EnemyDeathMode.EnemyDispear);
                _battle.TeamHelper.TeamList.ForEach(team => team.InitSouls(_battle));
                StartPveBattle(bfKey);
                break;
        }
        _battle.TeamHelper.TeamList.ForEach(_battle.TeamHelper.OnBattleStartTeamEvent);
        BattleInfoUtility.FullSync(_battle);
    }

    public void StartPveBattle(string bfKey)
    {
        var parts = bfKey.Split(':', StringSplitOptions.RemoveEmptyEntries);
        switch (parts)
        {
            case ["InfiniteTower", var floor, ..]:
                StartInfiniteTowerBattle(floor);
                break;
            case ["FarmField", var field, ..]:
                StartFarmFieldBattle(field);
                break;
            case ["test", var roles, ..]:
                StartBattleTestPveBattle(roles);
                break;
            case ["InfiniteTower" or "FarmField" or "test"]:
                break;
            default:
                StartObsoletePveBattle(bfKey);
                break;
        }
    }

    public void StartInfiniteTowerBattle(string floorKey)
    {
        var floor = Row(InfiniteFloorBean.Get(floorKey), floorKey);
        LoadRoleConfigs(floor.GetBattleKeys());
        _battle.StartLuaScript(floor.BattleScript);
    }

    public void StartFarmFieldBattle(string floorKey)
    {
        var field = Row(FarmFieldBean.Get(floorKey), floorKey);
        LoadRoleConfigs(field.GetBattleKeys());
        _battle.StartLuaScript(field.BattleScript);
    }

    /// <summary>The enemies of a farm field, and no script.</summary>
    public void StartAVGBattle(string floorKey) => LoadRoleConfigs(Row(FarmFieldBean.Get(floorKey), floorKey).GetBattleKeys());

    /// <summary>"shi_pan--5||qi_ye--7": who, and at which level.</summary>
    public void StartBattleTestPveBattle(string bfKey)
    {
        var entries = bfKey.Split("|-|")[0].Split("||", StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < entries.Length; i++)
        {
            var parts = entries[i].Split("--", StringSplitOptions.RemoveEmptyEntries);
            if (BattleRoleInstance.IsRoleKeyValid(parts[0]))
                Place(1, parts[0], int.Parse(parts[1], CultureInfo.InvariantCulture), i);
        }
    }

    /// <summary>A scene of the story, which may bring heroes and cards for the player, too.</summary>
    public void StartObsoletePveBattle(string bfKey)
    {
        var row = Row(ConfigTable.Get<BattleFieldDataBean>(bfKey), bfKey);
        _battle.StartLuaScript(row.LuaScript);
        Solo<IBattleStartListener>.One?.BattlePVEStart(bfKey, _battle);
        PlaceAll(0, row.MyRoles);
        Deal(0, row.MyCards);
        PlaceAll(1, row.EnemyRoles);
        Deal(1, row.EnemyCards);
    }

    public void StartPvpBattle() => Choose(BattleEnum.BattleMode.Pvp, BattleEnum.EnemyDeathMode.Default);

    public void StartLeitaiBattle() => Choose(BattleEnum.BattleMode.AutoPvp, BattleEnum.EnemyDeathMode.Default);

    /// <summary>Enemies whose asset or row is missing are left out.</summary>
    public void LoadRoleConfigs(RoleConfig[] bKeys)
    {
        for (var i = 0; i < bKeys.Length; i++)
        {
            if (BattleRoleInstance.IsRoleKeyValid(bKeys[i].Name ?? ""))
                Place(1, bKeys[i], i);
        }
    }

    /// <summary>"D+C/2": D is the level that the player has there, C the round.</summary>
    public int CalRoleLevel(string? levelStr)
    {
        var text = levelStr ?? "";
        if (text.Contains('C'))
            text = text.Replace("C", ClientDefineVars["Round"]);
        if (text.Contains('D'))
            text = text.Replace("D", ClientDefineVars["DefaultLv"]);
        return (int)(Evaluator.Eval(text) ?? 1);
    }

    /// <summary>Makes a role stronger than its row says; never weaker.</summary>
    public void ResetRoleAttrByRoleConfig(BattleRoleInstance role, RoleConfig roleConfig)
    {
        role.Strengthen(Factor(roleConfig.HpLevel) * Factor(roleConfig.SpiritLevel), Factor(roleConfig.DpsLevel));

        static float Factor(string? text) => string.IsNullOrEmpty(text) ? 1 : BattleNumbers.Float(text);
    }

    private void Define(string? param)
    {
        foreach (var entry in (param ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split('#') is [var name, var value, ..])
                ClientDefineVars[name] = value;
        }
    }

    private void Choose(BattleEnum.BattleMode mode, BattleEnum.EnemyDeathMode deaths)
    {
        _battle.SetEnemyDeathMode(deaths);
        _battle.SetBattleMode(mode);
    }

    private void PlaceAll(int teamId, RoleConfig[]? roles)
    {
        for (var i = 0; i < roles?.Length; i++)
            Place(teamId, roles[i], i);
    }

    private void Place(int teamId, RoleConfig config, int index)
    {
        var role = Place(teamId, AnyOf(config.Name), CalRoleLevel(config.RoleLevel), index);
        ResetRoleAttrByRoleConfig(role, config);
        role.Stat.Reset();
    }

    /// <summary>One beside the other: 0, 1, -2, 3, -4 …</summary>
    private BattleRoleInstance Place(int teamId, string key, int level, int index) => BattleLogic.CreateRole(
        _battle, key, level, _battle.TeamHelper.GetTeam(teamId)!, teamId == 0 ? PlayerX : EnemyX, index % 2 == 1 ? index : -index, isAlive: true);

    private void Deal(int teamId, RoleConfig[]? cards)
    {
        foreach (var card in cards ?? [])
            BattleLogic.CreateFuncCard(_battle, AnyOf(card.Name), CalRoleLevel(card.RoleLevel), _battle.TeamHelper.GetTeam(teamId)!);
    }

    /// <summary>"Random:a|b" is one of them.</summary>
    internal static string[] NamesIn(string? name) =>
        name?.StartsWith("Random", StringComparison.Ordinal) == true ? name.Replace("Random:", "").Split('|') : [name ?? ""];

    private string AnyOf(string? name)
    {
        var names = NamesIn(name);
        return names.Length == 1 ? names[0] : BattleTools.GetRandomElement(names, _battle.Random)!;
    }

    private static T Row<T>(T? row, string key) where T : class => row ?? throw new KeyNotFoundException($"没有战斗“{key}”（{typeof(T).Name}）");
}

/// <summary>Learns that a battle of the story begins. The program binds one.</summary>
public interface IBattleStartListener : ISolo
{
    void BattlePVEStart(string bfKey, BattleInstance battle);
}
