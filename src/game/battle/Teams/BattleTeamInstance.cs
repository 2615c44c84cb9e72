namespace K7.BattleSystem;

/// <summary>One side of a battle.</summary>
public sealed class BattleTeamInstance : BattleObjectInstanceBase
{
    private BattleTeamInstance(BattleInstance battle, short id, Vector2 basePos, Vector3[] benchPosition, Vector3[] benchRotation, bool isAI)
        : base(battle)
    {
        (Id, BasePos, BenchPosition, BenchRotation, IsAI) = (id, basePos, benchPosition, benchRotation, isAI);
        CardSystem = new(battle, this);
        NuqiSystem = new(battle, this);
        SoulSystem = new(battle, this);
    }

    public static BattleTeamInstance Create(
        BattleInstance battle, short id, Vector2 basePos, Vector3[] benchPosition, Vector3[] benchRotation, bool isAI) =>
        new(battle, id, basePos, benchPosition, benchRotation, isAI);

    public BattleTeamCardSystem CardSystem { get; }

    /// <summary>Rage, which pays for cards.</summary>
    public BattleTeamNuqiSystem NuqiSystem { get; }
    public BattleTeamSoulSystem SoulSystem { get; }

    /// <summary>The side: 0 on the left. Its number among the battle's objects is nobody's concern.</summary>
    public new short Id { get; }

    /// <summary>The player's level.</summary>
    public int TeamLevel { get; set; } = 1;

    /// <summary>Bonuses by name.</summary>
    public Dictionary<string, double> ValueDict { get; set; } = [];

    /// <summary>Nobody plays its cards by hand.</summary>
    public bool IsAI { get; set; }

    public Vector2 BasePos { get; }

    /// <summary>A point that its scripts remember.</summary>
    public Vector2 SavedPos { get; set; }
    public Vector3[] BenchPosition { get; }

    /// <summary>In degrees.</summary>
    public Vector3[] BenchRotation { get; }

    /// <summary>The card that the player is aiming with, or -1.</summary>
    public int SelectingCardId { get; set; } = -1;
    public string SelectingCardKey { get; set; } = "";

    public int DeathCount { get; set; }

    /// <summary>In the order in which they joined, which gives each his place on the bench.</summary>
    public List<BattleRoleInstance> RoleList { get; } = [];
    public List<BattleRoleInstance> AliveRoleList { get; } = [];
    public List<BattleRoleInstance> FightingRoleList { get; } = [];

    /// <summary>What its bonuses and scripts count.</summary>
    public Dictionary<string, float> battleFlags { get; } = [];

    /// <summary>Heroes on the field, without their summons.</summary>
    public int FightingHeroCount => BattleTeamRoleUtility.CountHeroes(FightingRoleList);

    /// <summary>A bonus that counts levels or times; 0 without it.</summary>
    internal int Bonus(string name) => (int)ValueDict.GetValueOrDefault(name);

    /// <summary>Counts one more of what an orb waits for. True when there are enough; then it begins anew.</summary>
    internal bool CountsTo(int enough, string orb)
    {
        var count = battleFlags.GetValueOrDefault(orb) + 1;
        battleFlags[orb] = count >= enough ? 0 : count;
        return count >= enough;
    }

    public void EnableAI(bool enable) => IsAI = enable;

    /// <summary>Scales the souls that its heroes and cards have brought.</summary>
    public void InitSouls(BattleInstance battle)
    {
        SoulSystem.UpdateSoulByRate(PlayerUpgrade.GetSoulRateByLevel(TeamLevel) / 100);
        if (battle.IsPve)
            SoulSystem.UpdateSoulByRate(PlayerUpgrade.GetPVERateByLevel(TeamLevel) / 100);
        if (ValueDict.ContainsKey("同调珠千澜"))
            SoulSystem.UpdateSoulByRate(0.25f);
        if (ValueDict.TryGetValue("RogueLikeMaxSoul", out var most))
            SoulSystem.ForceSetSoul((int)most, (int)ValueDict["RogueLikeSoul"]);
    }

    public void OnUpdate(float dt)
    {
        if (_battle.IsInBulletTime())
            return;
        NuqiSystem.OnUpdate(dt);
        CardSystem.OnUpdate(dt);
        SoulSystem.OnUpdate(dt);
        HealByOrb(dt);
    }

    /// <summary>Gives all of them an orb's buff for the rest of the battle, if the team has that orb: as many levels as it says.</summary>
    internal void GiveAll(List<BattleRoleInstance> roles, string orb)
    {
        if (Bonus(orb) is not (> 0 and var levels))
            return;
        foreach (var role in roles)
            role.Buff.AddBuff(orb, BattleRoleInstance.Forever, levels, role.Level, CardSystem.VirtualCaster, false);
    }

    /// <summary>Every so many seconds, for whoever needs it most.</summary>
    private void HealByOrb(float dt)
    {
        const string Orb = "同调珠晓染";
        if (Bonus(Orb) is not (> 0 and var seconds))
            return;
        var time = battleFlags.GetValueOrDefault(Orb) + dt;
        battleFlags[Orb] = time > seconds ? time - seconds : time;
        if (time <= seconds)
            return;
        var weakest = _battle.RoleHelper.GetFightingTeammates(Id)
            .Where(static role => !role.Stat.IsSummon && role.Stat.HpShare < 1)
            .MinBy(static role => role.Stat.HpShare);
        if (weakest?.Stat.BeHeal(weakest.Attr.MaxHp / 100) is > 0 and var healed)
            _battle.OnShowRoleHealInfo(weakest, healed);
    }

    public TeamInfo ToFullInfo()
    {
        var info = ToSyncInfo();
        info.BasePos = BasePos;
        return info;
    }

    public TeamInfo ToSyncInfo() => new()
    {
        Id = Id,
        IsAI = IsAI,
        Nuqi = (int)MathF.Floor(NuqiSystem.CurNuqi),
        Soul = (int)Math.Round(SoulSystem.Soul),
        MaxSoul = (int)Math.Round(SoulSystem.MaxSoul),
        SelCardId = SelectingCardId,
        SelCardKey = SelectingCardKey,
        Roles = BattleRoleInstanceUtility.ToIdInfo(RoleList),
        HandPile = BattleCardInstanceUtility.ToIdInfo(CardSystem.HandPile),
        DartPile = BattleCardInstanceUtility.ToIdInfo(CardSystem.DartHandPile),
        NextDrawCard = CardSystem.IsFullHandCard() && CardSystem.DrawPile is [var next, ..] ? next.Id : 0,
    };
}
