namespace K7.BattleSystem;

/// <summary>What an enemy is worth to a role, each mode of searching in its own way.</summary>
public static class RoleSearchEnemyHelper
{
    public static int GetRandomEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) => Distance(role, enemy) switch
    {
        < 2 => 30,
        < 3 => 20,
        < 4 => 10,
        < 5 => 5,
        _ => 0,
    };

    /// <summary>The damage that it did.</summary>
    public static int GetRevengeEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) => role.Stat.BeHitValDic.GetValueOrDefault(enemy.Id);

    /// <summary>What it can still take.</summary>
    public static int GetKillEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) => enemy.Stat.Hp + enemy.Stat.Shield;

    public static int GetCarryEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) =>
        (int)Math.Round(enemy.Attr["dps"] + Distance(role, enemy));

    public static int GetBuffEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) =>
        (int)Math.Min(Math.Pow(5, enemy.Buff.Count(BUFF_TYPE.BUFF)) + 1, int.MaxValue);

    private static float Distance(BattleRoleInstance role, BattleRoleInstance enemy) => enemy.Transform.DistanceTo(role.Transform.Position);
}
