namespace K7.BattleSystem;

/// <summary>
/// A team's souls: its staying power. They heal those on the bench and bring back the dead, and are lost when nobody fights.
/// </summary>
public sealed class BattleTeamSoulSystem(BattleInstance battle, BattleTeamInstance team) : BattleTeamSystemBase(battle, team)
{
    private float punishTimer;

    public float Soul { get; private set; }

    /// <summary>Kept for the dead who will come back.</summary>
    public float FreezingSoul { get; private set; }
    public float MaxSoul { get; private set; }

    public void AddSoulFromRole(BattleRoleInstance role) => Bring(role.Attr.Soul);

    public void AddSoulFromCard(BattleCardInstanceBase card) => Bring(card.Soul);

    public void UpdateSoulByRate(float rate)
    {
        Soul *= 1 + rate;
        MaxSoul *= 1 + rate;
    }

    public void ForceSetSoul(int maxSoul, int soul) => (MaxSoul, Soul) = (maxSoul, soul);

    /// <summary>Gives soul, or takes some away; never beyond empty or full. Who began with more than full keeps the rest.</summary>
    public void AddSoul(float val) => Soul = Math.Clamp(Soul + val, 0, Math.Max(Soul, MaxSoul));

    /// <summary>Keeps souls for somebody, if there are enough.</summary>
    public bool TryFreezeSoul(float val)
    {
        if (val > Soul)
            return false;
        Soul -= val;
        FreezingSoul += val;
        return true;
    }

    public void CostFreezingSoul(float val) => FreezingSoul = MathF.Max(0, FreezingSoul - val);

    public void OnUpdate(float dt) => UpdatePunish(dt);

    /// <summary>A side without a hero on the field pays; without souls its heroes do.</summary>
    public void UpdatePunish(float dt)
    {
        if (_battle.BattleTime <= BattleSettings.SoulPunishTime)
            return;
        if (_team.FightingHeroCount > 0)
        {
            punishTimer = 0;
            return;
        }
        punishTimer += dt;
        if (punishTimer <= BattleSettings.SoulPunishDuration)
            return;
        punishTimer = 0;
        if (Soul > 0)
        {
            AddSoul(-MaxSoul * BattleSettings.SoulPunishPerSrc);
            return;
        }
        foreach (var role in _team.AliveRoleList.ToArray())
            role.Stat.BeHit(role, default, (int)(BattleSettings.SoulPunishPerSrc * role.Attr.MaxHp), 2, true, false, false);
    }

    private void Bring(int soul)
    {
        Soul += soul;
        MaxSoul += soul;
    }
}
