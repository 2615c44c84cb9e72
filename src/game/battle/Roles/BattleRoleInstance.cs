namespace K7.BattleSystem;

/// <summary>
/// Somebody in a battle: a hero, a summon, a thing on the field, or the unseen caster of a team's cards. What it is and
/// does lies in its modules.
/// </summary>
public sealed class BattleRoleInstance : BattleObjectInstanceBase, IComparable<BattleRoleInstance>
{
    /// <summary>Longer than any battle.</summary>
    internal const float Forever = 9999999;

    private const string ItemPrefix = "BF_";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleRoleInstance");

    // What the set-up gave it, for the key that it came with.
    private ClientRoleInfo? setUp;

    // How many times the hit points and the damage of its row it has, whoever it is.
    private (float Hp, float Damage) strength = (1, 1);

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

    /// <summary>Makes one of those whom a side brings along.</summary>
    public static BattleRoleInstance Create(BattleInstance battle, BattleTeamInstance team, ClientRoleInfo roleInfo)
    {
        var role = new BattleRoleInstance(battle, team, roleInfo.RoleKey ?? "", roleInfo.Level) { setUp = roleInfo };
        role.InitData(role.Key, role.Level, roleInfo.ValueDict, roleInfo.ExtraTalents);
        if (battle.IsPve)
            role.SetPveProperty();
        return role;
    }

    /// <param name="hasDataTable">Without, it has neither attributes nor skills.</param>
    /// <param name="isZhaohuan">It is a summon, which bonuses of its team may make stronger.</param>
    public static BattleRoleInstance Create(
        BattleInstance battle, BattleTeamInstance team, string roleKey, int level, bool hasDataTable, string? limitKey, bool isZhaohuan)
    {
        if (isZhaohuan && team.ValueDict.TryGetValue("teamSummonLvUpMin", out var least) && team.ValueDict.TryGetValue("teamSummonLvUpMax", out var most))
            level += (int)Math.Round(BattleTools.GetRandom(least, most, battle.Random));
        var role = new BattleRoleInstance(battle, team, roleKey, level);
        if (!string.IsNullOrEmpty(limitKey))
            role.LimitKey = limitKey;
        if (hasDataTable)
            role.InitData(roleKey, level, null, null);
        if (battle.IsPve)
            role.SetPveProperty();
        return role;
    }

    /// <summary>A thing on the field, which acts by its one skill.</summary>
    public static BattleRoleInstance CreateForBFItem(BattleInstance battle, string bfKey, int level, BattleTeamInstance team)
    {
        var item = BattleAssetLoader.Get<FieldItemAsset>(bfKey) ?? throw new KeyNotFoundException($"没有场地物品“{bfKey}”");
        var role = Create(battle, team, ItemPrefix + bfKey, level, false, null, false);
        (role.Name, role.Model) = (item.Key, item.Model);
        role.Stat.RoleState = BattleRoleState.IsVirtual;
        role.AddAttribute("weight", int.MaxValue, role.Key);
        foreach (var part in item.Attr.Split(';'))
        {
            if (part.Split(',') is [var attribute, var value, ..])
                role.Affix.AddAffix(new(BattleAffixInstance.Attribute, attribute + "#" + value, role.Key));
        }
        role.Skill.AutoSkills = [new(battle, role, BattleAssetLoader.Get<SkillAsset>(item.Skill), level)];
        return role;
    }

    /// <summary>Whether both its asset and its row exist; says what is missing.</summary>
    public static bool IsRoleKeyValid(string roleKey)
    {
        var (hasAsset, hasRow) = (BattleAssetLoader.Has<RoleAsset>(roleKey), ConfigTable.Get<BattleRoleBean>(roleKey) is not null);
        if (!hasAsset)
            logger.Error("战斗角色" + roleKey + "没有战斗资源");
        if (!hasRow)
            logger.Error("战斗角色" + roleKey + "没有配置表");
        return hasAsset && hasRow;
    }

    /// <summary>Takes attributes, skills and talents from the content.</summary>
    /// <param name="valueDict">Its attributes, if they aren't those of its row.</param>
    public void InitData(string roleKey, int level, Dictionary<string, double>? valueDict, List<string>? extraTalentList)
    {
        if (BattleAssetLoader.Get<RoleAsset>(roleKey) is not { } asset || ConfigTable.Get<BattleRoleBean>(roleKey) is not { } row)
            return;
        (Name, HeadAvata, Model) = (asset.Name, asset.HeadAvata, asset.Model);

        foreach (var (name, value) in valueDict is { Count: > 0 } ? valueDict : row.GetValueDict(level))
            AddAttribute(name, value);
        if (valueDict?.TryGetValue("level", out var reckoned) == true && reckoned < level)
            GrowFrom((int)reckoned, level, row);
        foreach (var variable in row.DefineVars ?? [])
        {
            var text = variable.Val ?? "";
            if (text.Contains('[') && text.Contains(']'))
                text = BattleConvertor.ConvertDataTemplateVar(row, Level, text);
            if (BattleNumbers.TryFloat(text, out var number))
                AddAttribute(variable.Key ?? "", number);
        }

        Skill.SubSkill = Make(asset.SubSkill);
        Skill.AttackSkills = [.. asset.AttackSkills.Select(Make)];
        Skill.AutoSkills = [.. asset.AutoSkills.Select(Make)];
        Skill.Aoyi = [.. asset.Aoyi.Select(Make)];
        Skill.DartSkill = Make(asset.DartSkill);
        Talent.TalentList = [.. asset.GetTalents(), .. (extraTalentList ?? []).Select(BattleAssetLoader.Get<TalentAsset>)];

        Stat.AttackTimer = 0;
        AI.SearchMode = asset.SearchMode;
        _battle.RvoHelper.AddAgent(Id, Transform.Position);

        BattleSkillInstance? Make(string key) =>
            key == "" ? null : new BattleSkillInstance(_battle, this, BattleAssetLoader.Get<SkillAsset>(key), level);
    }

    /// <summary>An orb's levels come on top of the one for which the set-up has reckoned his attributes.</summary>
    private void GrowFrom(int reckoned, int level, BattleRoleBean row)
    {
        var (before, now) = (row.GetValueDict(reckoned), row.GetValueDict(level));
        foreach (var name in (ReadOnlySpan<string>)["maxhp", "dps", "soul"])
        {
            if (before[name] > 0)
                AddAttribute(name, Math.Floor(Attr[name] * (now[name] / before[name] - 1)));
        }
    }

    /// <summary>Against the game's enemies, what the player has reached makes his heroes stronger.</summary>
    public void SetPveProperty()
    {
        if (Team.Id != 0)
            return;
        var rate = PlayerUpgrade.GetPVERateByLevel(Team.TeamLevel);
        int hp = Attr.MaxHp, dps = Attr.DPS;
        AddAttribute("maxhp", (int)(rate * hp / 100));
        AddAttribute("dps", (int)(rate * dps / 100));
    }

    /// <summary>Makes it stronger than its row says, in every shape that it takes; never weaker.</summary>
    internal void Strengthen(float hp, float damage)
    {
        strength = (MathF.Max(hp, 1), MathF.Max(damage, 1));
        AddAttribute("maxhp", (strength.Hp - 1) * Attr.MaxHp);
        AddAttribute("dps", (strength.Damage - 1) * Attr.DPS);
    }

    /// <summary>Turns it into another role of the same level. Hit points, buffs, place and what the set-up made of it stay.</summary>
    public void ReplaceRoleAsset(string roleKey)
    {
        Affix.RemoveAffixesBySourceKey("ROLE_" + Key);
        Key = roleKey;
        // Back in its own shape, it has what it came with.
        var own = setUp?.RoleKey == roleKey ? setUp : null;
        InitData(roleKey, Level, own?.ValueDict, own?.ExtraTalents);
        Talent.InitTriggers();
        if (_battle.IsPve)
            SetPveProperty();
        Strengthen(strength.Hp, strength.Damage);
    }

    /// <summary>Adds to an attribute for good.</summary>
    internal void AddAttribute(string name, double value, string? source = null) =>
        Affix.AddAffix(new(name, value, source ?? "ROLE_" + Key));

    /// <summary>Joins its team, on the bench or in the fight.</summary>
    public void JoinBattle(bool isOnBeach)
    {
        Stat.Reset();
        Talent.InitTriggers();
        Team.RoleList.Add(this);
        Team.AliveRoleList.Add(this);
        if (isOnBeach)
        {
            SitDown();
            if (!Stat.IsDead)
                Stat.RoleState = BattleRoleState.OnBench;
            return;
        }
        if (!Stat.IsDead)
            Stat.RoleState = BattleRoleState.IsFighting;
        Team.FightingRoleList.Add(this);
    }

    /// <summary>Goes to its place on the bench. There are only so many: the last is shared.</summary>
    internal void SitDown()
    {
        var seat = Math.Clamp(Team.RoleList.IndexOf(this), 0, Team.BenchPosition.Length - 1);
        Transform.PositionVec3 = Team.BenchPosition[seat];
        Transform.Rotation = QuaternionServer.Euler(Team.BenchRotation[seat]);
        Movement.SyncPositionToPlugin();
    }

    /// <summary>Appears on the field for a while.</summary>
    /// <param name="startHeight">It falls from there, and can't act until it has landed and <paramref name="blockDuration"/> is over.</param>
    /// <param name="attrDict">Whose attributes it has, if not its own.</param>
    public void SummonInBattle(
        Vector2 pos, float lifeTime, float startHeight, float landDuration, float blockDuration, bool isRandomPos, BattleRoleAttrDict? attrDict)
    {
        _battle.RoleHelper.CreateRole(this, Team, isRandomPos ? Near(pos) : pos);
        Transform.PositionVec3.y += startHeight;
        Stat.SetBlock(landDuration + blockDuration, true, false);
        if (attrDict is not null)
            Attr.AttrDic = attrDict;

        Stat.Reset();
        Talent.InitTriggers();
        (Stat.RoleState, Stat.IsSummon, Stat.LifeTimer) = (BattleRoleState.IsFighting, true, lifeTime);
        Team.RoleList.Add(this);
        Team.AliveRoleList.Add(this);
        Team.FightingRoleList.Add(this);
        AI.SearchNewEnemy();
        if (landDuration > 0)
            Fall(startHeight / landDuration);
    }

    /// <summary>What its team's orb does for a summon. The screen has to know it by then.</summary>
    public void TakeSummonBonuses()
    {
        GrowIfThird();
        Team.GiveAll([this], "同调珠白刃");
    }

    /// <summary>Is put on the field, where it belongs to nobody and can't be fought.</summary>
    public void SummonItemInBattle(Vector2 pos, float lifeTime, bool isRandomPos)
    {
        _battle.RoleHelper.CreateRole(this, Team, isRandomPos ? Near(pos) : pos);
        Talent.InitTriggers();
        (Stat.LifeTimer, Stat.IsSummon, Stat.Hp, Stat.IsNeutral) = (lifeTime, true, 1, true);
    }

    private Vector2 Near(Vector2 pos) =>
        pos + new Vector2((float)BattleTools.GetRandom(-1, 1, _battle.Random), (float)BattleTools.GetRandom(-1, 1, _battle.Random));

    private void Fall(float speed)
    {
        IObservableAction? falling = null;
        falling = _battle.BattleObservable.Interval(0, dt =>
        {
            Transform.PositionVec3.y = MathF.Max(0, Transform.PositionVec3.y - speed * dt);
            if (Transform.PositionVec3.y == 0)
                falling!.Dispose();
        });
    }

    /// <summary>With an orb of its team, every third summon is a giant.</summary>
    private void GrowIfThird()
    {
        const string Orb = "同调珠分神";
        if (!Team.ValueDict.ContainsKey(Orb) || !Team.CountsTo(3, Orb))
            return;
        _battle.View.RoleSetScale(this, "2");
        if (ConfigTable.Get<BattleRoleBean>(Key) is { } row)
            AddAttribute("maxhp", (int)(row.GetMaxHp(Level) * 0.5f));
        Stat.Reset();
        Buff.AddBuff("攻速提升", Forever, 50, Level, Team.CardSystem.VirtualCaster, false);
    }
}

/// <summary>Where a role stands. The ground is x and z, y the height above it.</summary>
public struct BattleRoleTransformComponent
{
    public Vector3 PositionVec3;
    public Quaternion Rotation;

    public readonly Vector2 Position => new(PositionVec3.x, PositionVec3.z);

    /// <summary>On the ground.</summary>
    public readonly float DistanceTo(Vector2 targetPosition) => Vector2.Distance(Position, targetPosition);
}

public static class BattleRoleInstanceUtility
{
    /// <summary>The nearest enemy; of those equally near, who was there first.</summary>
    public static BattleRoleInstance? GetNearestEnemy(BattleRoleInstance role, BattleInstance battle)
    {
        BattleRoleInstance? nearest = null;
        var least = float.MaxValue;
        var from = role.Transform.Position;
        foreach (var other in battle.RoleHelper.RoleList)
        {
            if (other.Team == role.Team || !other.Stat.IsSelectable)
                continue;
            var distance = other.Transform.DistanceTo(from);
            if (distance < least)
                (nearest, least) = (other, distance);
        }
        return nearest;
    }

    public static RoleInfo[] ToFullInfo(List<BattleRoleInstance> list) => [.. list.Select(role => role.ToFullInfo())];
    public static RoleInfo[] ToSyncInfo(List<BattleRoleInstance> list) => [.. list.Select(role => role.ToSyncInfo())];

    public static int[] ToIdInfo(List<BattleRoleInstance> list) => [.. list.Select(role => role.Id)];
}
