namespace K7.BattleSystem;

/// <summary>
/// Somebody in a battle: a hero, a summon, a thing on the field, or the unseen caster of a team's cards. What it is and
/// does lies in its modules.
/// </summary>
public sealed partial class BattleRoleInstance : BattleObjectInstanceBase, IComparable<BattleRoleInstance>
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleRoleInstance");

    /// <summary>Longer than any battle.</summary>
    internal const float Forever = 9999999;

    public BattleRoleTransformComponent Transform = new() { Rotation = Quaternion.Identity };

    private BattleRoleInstance(BattleInstance battle, BattleTeamInstance team, string key, int level) : base(battle)
    {
        (Team, Key, Level) = (team, key, level);
        Affix = new(battle, this);
        Attr = new(battle, this);
        Movement = new(battle, this);
        Summon = new(battle, this);
        AI = new(battle, this);
        Stat = new(battle, this);
        Buff = new(battle, this);
        Trigger = new(battle, this);
        Talent = new(battle, this);
        Skill = new(battle, this);
    }

    /// <summary>Finds its asset and its table row.</summary>
    public string Key { get; private set; }

    /// <summary>Summons with the same one count together.</summary>
    public string? LimitKey { get; private set; }
    public string Name { get; set; } = "";
    public int Level { get; }
    public string HeadAvata { get; private set; } = "";
    public string Model { get; private set; } = "";
    public BattleTeamInstance Team { get; }

    /// <summary>Where it stood when it last left the field.</summary>
    public Vector3 LastBattlePos { get; internal set; }

    public BattleRoleAffixModule Affix { get; }
    public BattleRoleAttributeModule Attr { get; }
    public BattleRoleMovementModule Movement { get; }
    public BattleRoleSummonModule Summon { get; }
    public BattleRoleAISystem AI { get; }
    public BattleRoleStatSystem Stat { get; }
    public BattleRoleBuffSystem Buff { get; }
    public BattleRoleTriggerSystem Trigger { get; }
    public BattleRoleTalentSystem Talent { get; }
    public BattleRoleSkillSystem Skill { get; }

    public void OnUpdate(float dt)
    {
        if (_battle.IsInBulletTime())
            return;
        Movement.OnUpdate(dt);
        Stat.OnUpdate(dt);
        Buff.OnUpdate(dt);
        Skill.OnUpdate(dt);
        Trigger.OnUpdate(dt);
        AI.OnUpdate(dt);
    }

    /// <summary>On the field, on another side, and no mere thing.</summary>
    internal bool IsFightingEnemyOf(int teamId) => Stat.IsFighting && Team.Id != teamId && !Stat.IsNeutral;

    internal bool IsFightingMateOf(int teamId) => Stat.IsFighting && Team.Id == teamId && !Stat.IsNeutral;

    public RoleInfo ToSyncInfo()
    {
        var (position, rotation) = (Transform.PositionVec3, Transform.Rotation);
        return new()
        {
            Id = Id,
            Key = Key,
            PosX = Rounded(position.x),
            PosY = Rounded(position.z),
            RotX = Rounded(rotation.x),
            RotY = Rounded(rotation.y),
            RotZ = Rounded(rotation.z),
            RotW = Rounded(rotation.w),
            Hp = Stat.Hp,
            MaxHp = Attr.MaxHp,
            Shield = Stat.Shield,
            State = Stat.RoleState,
        };

        static float Rounded(float number) => (float)Math.Round(number, 2);
    }

    public RoleInfo ToFullInfo()
    {
        var info = ToSyncInfo();
        info.Tid = Team.Id;
        info.Level = Level;
        info.AttackDur = Attr.AttackDuration;
        info.MoveSpeed = Attr.MoveSpeed;
        info.Weight = Attr.Weight;
        info.IsSummon = Stat.IsSummon;
        return info;
    }

    public int CompareTo(BattleRoleInstance? other) => other is null ? 1 : Team.Id.CompareTo(other.Team.Id);

    public override string ToString() => Name == "" ? Key : Name;
}
