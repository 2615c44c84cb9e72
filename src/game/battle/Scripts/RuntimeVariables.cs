/*
 * Looks up the values that stand behind variables in script texts. ScriptText finds a reader in
 * one of two tables, Plain for a bare name and WithArgument for a name with a colon, sets the
 * scope's Subject from the selector and calls the reader. The scope travels by reference, so what
 * a reader writes into it holds for the later variables of the same text. A reader that gives null
 * or an empty text leaves the variable standing as written, while a missing role, target or skill
 * throws.
 */
namespace K7.BattleSystem.Utility;

/// <summary>What scripts can read of the running battle.</summary>
internal static class RuntimeVariables
{
    /// <summary>Null or an empty text: there is no value.</summary>
    public delegate string? Read(ref RuntimeScope scope, string argument);

    /// <summary>
    /// Readers that go through Role follow the selector: "[%hp%]" reads the caster,
    /// "[%target-&gt;hp%]" whomever the selector finds. Those that go through Other read the
    /// scope's Target whatever the selector says, so "[%caster-&gt;buff_count%]" still counts the
    /// target's buffs.
    /// </summary>
    public static readonly Dictionary<string, Read> Plain = new()
    {
        ["default"] = static (ref _, _) => "1",

        // The role
        ["rolekey"] = static (ref s, _) => s.Role.Key,
        ["rolelevel"] = static (ref s, _) => s.Role.Level.Text(),
        ["hp"] = static (ref s, _) => s.Role.Stat.Hp.Text(),
        ["maxhp"] = static (ref s, _) => s.Role.Attr.MaxHp.Text(),
        ["hp_pct"] = static (ref s, _) => s.Role.Stat.HpShare.Text(),
        ["shield"] = static (ref s, _) => s.Role.Stat.Shield.Text(),
        ["dps"] = static (ref s, _) => s.Role.Attr.DPS.Text(),
        ["weight"] = static (ref s, _) => s.Role.Attr.Weight.Text(),
        ["final_atk_speed"] = static (ref s, _) => (1 / s.Role.Attr.AttackDuration * (s.Role.Attr.AttackSpeedUp / 100 + 1)).Text(),
        ["can_attack"] = static (ref s, _) => Flag(s.Role.Stat.CanAttack),
        ["isfighting"] = static (ref s, _) => Flag(s.Role.Stat.IsFighting),
        ["is_zhaohuan"] = static (ref s, _) => Flag(s.Role.Stat.IsSummon),
        ["summon_count"] = static (ref s, _) => s.Role.Summon.SummonUnits.Count.Text(),
        ["cur_remove_buff"] = static (ref s, _) => s.Role.Buff.curRemoveBuff?.Key,
        ["damage"] = static (ref s, _) => Last(s, "damage"),
        ["damage_type"] = static (ref s, _) => Last(s, "damage_type"),
        ["common_damage_type"] = static (ref s, _) => Last(s, "common_damage_type"),
        ["last_dash_dis"] = static (ref s, _) => Last(s, "dash_dis"),
        ["last_buff"] = static (ref s, _) => Last(s, "buff"),
        ["last_debuff"] = static (ref s, _) => Last(s, "debuff"),
        ["last_rnd"] = static (ref s, _) => Last(s, "rnd"),
        ["nearest_friend_distance"] = static (ref s, _) => s.Battle.RoleHelper.GetNearestFightingTeammates(s.Role).Text(),
        ["nearest_enemy_distance"] = static (ref s, _) => s.Battle.RoleHelper.GetNearestFightingEnemy(s.Role).Text(),

        // Its team, and the others
        ["team"] = static (ref s, _) => s.Role.Team.ToString(),
        ["team_lv"] = static (ref s, _) => s.Role.Team.TeamLevel.Text(),
        ["team_soul"] = static (ref s, _) => s.Role.Team.SoulSystem.Soul.Text(),
        ["team_soul_pct"] = static (ref s, _) => (s.Role.Team.SoulSystem.Soul / s.Role.Team.SoulSystem.MaxSoul).Text(),
        ["team_death_count"] = static (ref s, _) => s.Role.Team.DeathCount.Text(),
        ["friend_count"] = static (ref s, _) => s.Battle.RoleHelper.GetTeammates(s.Role.Team.Id).Count.Text(),
        ["fighting_friend_count"] = static (ref s, _) => s.Battle.RoleHelper.GetFightingTeammates(s.Role.Team.Id).Count.Text(),
        ["enemy_count"] = static (ref s, _) => s.Battle.RoleHelper.GetEnemies(s.Role.Team.Id).Count.Text(),
        ["fighting_enemy_count"] = static (ref s, _) => s.Battle.RoleHelper.GetFightingEnemies(s.Role.Team.Id).Count.Text(),
        ["totalatk"] = static (ref s, _) => s.Battle.RoleHelper.GetFightingTeammates(s.Role.Team.Id).Sum(AttackPower).Text(),
        ["highestatk"] = static (ref s, _) =>
            s.Battle.RoleHelper.GetFightingTeammates(s.Role.Team.Id).Select(AttackPower).DefaultIfEmpty().Max().Text(),

        // The target
        ["enemyteam_death_count"] = static (ref s, _) => s.Other.Team.DeathCount.Text(),
        ["debuff_count"] = static (ref s, _) => s.Other.Buff.Count(BUFF_TYPE.DEBUFF).Text(),
        ["buff_count"] = static (ref s, _) => s.Other.Buff.Count(BUFF_TYPE.BUFF).Text(),
        ["dis"] = static (ref s, _) =>
        {
            // Without a caster there is nowhere to measure from, and the script gets -1 instead of
            // the exception that Role or Other would throw.
            if (s.Caster is not { } caster)
                return "-1";
            // Who is meant now is the target of everything that follows.
            s.Target ??= caster.AI.LockedEnemy;
            // Measured from the caster, even when a selector has made somebody else the Subject.
            // With neither a target nor a locked enemy, Other throws.
            return caster.Transform.DistanceTo(s.Other.Transform.Position).Text();
        },

        // The cast
        ["zhaoshi_lv"] = static (ref s, _) => s.Skill.Level.Text(),
        ["hit_friend_count"] = static (ref s, _) => s.Skill.HitFriends.Count.Text(),
        ["hit_enemy_count"] = static (ref s, _) => s.Skill.HitEnemys.Count.Text(),
        ["buff_level"] = static (ref s, _) => ((s.Source as BattleBuffInstance)?.BuffLevel ?? 0).Text(),

        // The battle
        ["battle_time"] = static (ref s, _) => s.Battle.BattleTime.Text(),
        ["is_pve"] = static (ref s, _) => Flag(s.Battle.IsPve),
        ["pve_rate"] = static (ref s, _) => s.Battle.IsPve ? (PlayerUpgrade.GetPVERateByLevel(s.Role.Team.TeamLevel) / 100).Text() : "0",
        ["field_summon_count"] = static (ref s, _) => s.Battle.RoleHelper.GetFightingRoleList().Count(role => role.Stat.IsSummon).Text(),
    };

    /// <summary>
    /// Looked up by what stands before the first colon; the reader gets what follows, up to the
    /// next colon, so "buff_lv:a:b" passes "a". Flags and client variables that were never set read
    /// as "0", whereas an unknown word after "zhaoshi:" gives null and leaves the text as it was.
    /// </summary>
    public static readonly Dictionary<string, Read> WithArgument = new()
    {
        ["attr"] = static (ref s, name) => s.Role.Attr[name].Text(),
        ["var"] = static (ref s, name) => Attribute(s.Role.Attr, name),
        ["buff_lv"] = static (ref s, key) => s.Role.Buff.GetBuffLevel(key).Text(),
        ["flag"] = static (ref s, key) => s.Role.Stat.BattleFlagDic.GetValueOrDefault(key, "0"),
        ["zhaoshi_var"] = static (ref s, key) => ((s.Source as BattleSkillInstance)?.TempVarDic.GetValueOrDefault(key) ?? 0).Text(),
        ["zhaoshi"] = static (ref s, what) => what == "is_spskill" ? Flag(s.Source is BattleSkillInstance { Type: SkillType.AOYI }) : null,
        ["custom_var"] = static (ref s, row) => CustomVariable(row, s.Level),
        ["client_var"] = static (ref s, key) => s.Battle.PveSystem.ClientDefineVars.GetValueOrDefault(key, "0"),
        ["enemy_buff_cnt"] = static (ref s, key) =>
            s.Battle.RoleHelper.GetFightingEnemies(s.Role.Team.Id).Count(role => role.Buff.Has(key)).Text(),
        ["friend_key_more_than"] = static (ref s, key) =>
            s.Battle.RoleHelper.GetFightingTeammates(s.Role.Team.Id).Count(role => role.Key == key).Text(),
        ["rnd"] = static (ref s, bounds) => Draw(ref s, bounds, 2),
        ["rnd_int"] = static (ref s, bounds) => Draw(ref s, bounds, 0),
        ["rnd_float"] = static (ref s, bounds) => Draw(ref s, bounds, 2),
        ["dis"] = static (ref s, points) =>
        {
            // A buff as the source becomes null here, since the context takes a skill.
            var cast = new BattleCastContext { CastRole = s.Caster, TargetRole = s.Target, CastSource = s.Source as BattleSkillInstance };
            // Needs two point names with a comma between them; a single one fails at ends[1], and
            // a third is ignored.
            var ends = points.Split(',');
            return Vector3.Distance(
                BattleConvertor.GetTagPosVec3(s.Battle, cast, ends[0], s.Caster!),
                BattleConvertor.GetTagPosVec3(s.Battle, cast, ends[1], s.Caster!)).Text();
        },
    };

    /// <summary>What a role deals with one round of its attacks.</summary>
    private static float AttackPower(BattleRoleInstance role) =>
        role.Attr.AtkDamageRatio * role.Attr.DPS * role.Attr.AttackCombo * MathF.Pow(1.1f, (float)role.Attr["PVE普通攻击提升"] - 1);

    /// <summary>
    /// False is "0" and not an empty text, because an empty one would leave the variable
    /// unreplaced.
    /// </summary>
    private static string Flag(bool holds) => holds ? "1" : "0";

    /// <summary>
    /// Reads what was noted among the subject's battle flags, "rnd" under "CMD__last_rnd" for
    /// instance. Throws if nothing has been noted yet, unlike "flag:", which falls back to "0".
    /// </summary>
    private static string Last(in RuntimeScope s, string what) =>
        s.Role.Stat.BattleFlagDic.TryGetValue("CMD__last_" + what, out var value) ? value : throw RuntimeScope.Missing("“" + what + "”");

    /// <summary>
    /// Gives the listed names their own properties and hands any other name to the attribute
    /// indexer. "attr:" skips this list, so "var:move_speed" reads the MoveSpeed property but
    /// "attr:move_speed" asks the indexer.
    /// </summary>
    private static string Attribute(BattleRoleAttributeModule attr, string name) => name switch
    {
        "atk_range" => attr.AttackRange.Text(),
        "dart_range" => attr.DartRange.Text(),
        "spy_range" => attr.SpyRange.Text(),
        "atk_dmg_ratio" => attr.AtkDamageRatio.Text(),
        "move_speed" => attr.MoveSpeed.Text(),
        "sub_cost" => attr.SubCost.Text(),
        _ => attr[name].Text(),
    };

    /// <summary>
    /// Takes "row#name"; further parts behind a second # are ignored. Null, for a missing #, an
    /// unknown row or an undefined name, makes the caller keep the variable's own text.
    /// </summary>
    private static string? CustomVariable(string rowAndName, int level)
    {
        if (rowAndName.Split('#') is not [var key, var name, ..] || ConfigTable.Get<BattleCustomDataBean>(key) is not { } row)
            return null;
        var value = row.GetDefineVar(name)?.Val;
        // A value with both brackets is a template to be worked out for the scope's level; any
        // other, such as "5", is returned unchanged.
        return value is not null && value.Contains('[') && value.Contains(']')
            ? BattleConvertor.ConvertDataTemplateVar(row, level, value)
            : value;
    }

    /// <summary>
    /// Picks a point between the two bounds and rounds it. For "1,3" without decimals, a random 0.6
    /// gives 1 + 0.6 * 2 = 2.2, hence 2. Every read draws again, so a script that needs the same
    /// number twice must use "last_rnd".
    /// </summary>
    private static string Draw(ref RuntimeScope s, string bounds, int decimals)
    {
        // Both bounds must be there. Their order doesn't matter to the range, as b - a may be
        // negative.
        var ends = bounds.Split(',');
        double a = BattleNumbers.Double(ends[0]), b = BattleNumbers.Double(ends[1]);
        var drawn = Math.Round(a + s.Battle.Random.NextDouble() * (b - a), decimals).Text();
        // Noted for the caster, even if a selector named somebody else, and after rounding, so
        // that "last_rnd" repeats the very text given here. Without a caster nothing is noted.
        s.Caster?.Stat.BattleFlagDic["CMD__last_rnd"] = drawn;
        return drawn;
    }
}

/// <summary>Between whom the variables of a text are read.</summary>
internal struct RuntimeScope
{
    public BattleInstance Battle;
    /// <summary>
    /// May be null; variables read through Role then throw unless a selector finds somebody.
    /// </summary>
    public BattleRoleInstance? Caster;
    /// <summary>
    /// May start out null and be filled in by "dis" while a text is being read.
    /// </summary>
    public BattleRoleInstance? Target;
    /// <summary>
    /// Readers test which kind it is: a skill for the cast variables, a buff for "buff_level".
    /// </summary>
    public IBattleCastSource? Source;
    /// <summary>
    /// Used by "custom_var" to work out templates.
    /// </summary>
    public int Level;

    /// <summary>Whose variable it is: the caster's, unless the text names somebody.</summary>
    public BattleRoleInstance? Subject;

    /// <summary>
    /// Throws instead of giving null, so that readers can go straight on to its members. Subject
    /// has to be set before each read, or it is still that of the variable before.
    /// </summary>
    public readonly BattleRoleInstance Role => Subject ?? throw Missing("角色");
    public readonly BattleRoleInstance Other => Target ?? throw Missing("目标");
    /// <summary>
    /// Throws for a buff as well as for no source at all.
    /// </summary>
    public readonly BattleSkillInstance Skill => Source as BattleSkillInstance ?? throw Missing("招式");

    /// <summary>
    /// Returns the exception and leaves the throwing to the caller, which lets it stand behind "??
    /// throw". The word lands inside the message: "目标" gives "变量需要的目标不存在".
    /// </summary>
    public static InvalidOperationException Missing(string what) => new($"变量需要的{what}不存在");
}
