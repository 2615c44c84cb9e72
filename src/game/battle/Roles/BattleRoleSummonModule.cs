namespace K7.BattleSystem;

/// <summary>Who summoned a role, and whom it summoned.</summary>
public sealed class BattleRoleSummonModule(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    public BattleRoleInstance? Master { get; private set; }

    /// <summary>Whether the summoned ends with its master.</summary>
    public bool isBindMaster { get; private set; }

    public List<BattleRoleInstance> SummonUnits { get; } = [];

    /// <summary>This role has called <paramref name="unit"/>.</summary>
    public void Add(BattleRoleInstance unit, bool isBound)
    {
        (unit.Summon.Master, unit.Summon.isBindMaster) = (_role, isBound);
        SummonUnits.Add(unit);
    }

    /// <summary>A summon leaves its master, and takes along those that are bound to it.</summary>
    public void ExecuteDeathEvent()
    {
        if (Master is not null && Master.Summon.SummonUnits.Remove(_role))
            EndBound();
    }

    public void EndBound()
    {
        foreach (var unit in SummonUnits.ToArray())
        {
            if (!unit.Summon.isBindMaster)
                continue;
            unit.Stat.LifeTimer = 0;
            unit.Stat.CheckDeath();
        }
    }
}
