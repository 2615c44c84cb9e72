/*
 * Adds rage to a team on each update, up to the configured limit.
 */
namespace K7.BattleSystem;

/// <summary>A team's rage. It grows with time.</summary>
public sealed class BattleTeamNuqiSystem(BattleInstance battle, BattleTeamInstance team) : BattleTeamSystemBase(battle, team)
{
    public float CurNuqi { get; set; } = battle.ConfigAsset.InitNuqi;

    public void OnUpdate(float dt)
    {
        var config = _battle.ConfigAsset;
        // A bonus of 50 adds 0.5, so without the ValueDict entry rage grows 1.5 times as fast.
        var rate = 1 + (float)_team.ValueDict.GetValueOrDefault("teamNuqiSpeedUp") + _team.Bonus("同调珠一一") / 100f;
        CurNuqi = MathF.Min(CurNuqi + rate * config.RecNuqiPerSecond * dt, config.NuqiLimit);
    }
}
