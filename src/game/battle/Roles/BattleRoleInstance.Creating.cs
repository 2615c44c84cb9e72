namespace K7.BattleSystem;

public sealed partial class BattleRoleInstance
{
    private const string ItemPrefix = "BF_";

    // What the set-up gave it, for the key that it came with.
    private ClientRoleInfo? setUp;

    // How many times the hit points and the damage of its row it has, whoever it is.
    private (float Hp, float Damage) strength = (1, 1);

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
}
