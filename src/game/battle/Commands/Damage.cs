/*
 * Works out one hit and carries it out. Execute first settles whether the hit lands, then builds
 * the amount from the script's number, the bonuses of both sides and a critical roll, and hands
 * the rounded result to the target's Stat.BeHit. Unless the cast ignores triggers, those of the
 * attacker run before and after that call. Notes in the roles' BattleFlagDic outlast the command:
 * the dodged cast, the count of critical attempts, the last damage and the "undead" flag.
 */
namespace K7.BattleSystem;

/// <summary>Hits a role: dodge, armour, bonuses of both sides, a critical hit, and what that sets off.</summary>
[KXSkillCmd("damage")]
public sealed class Damage : SkillCmd
{
    private const string CriticalTimes = "CMD__critical_attack_times";

    /// <summary>Before all bonuses.</summary>
    public string? DamageVal { get; set; }

    /// <summary>-1 a basic attack, -2 one from afar; 0 a skill, 2 one from afar; 1 plain damage; 3 the lasting damage of a buff.</summary>
    public int DamageType { get; set; }
    public string? EftPath { get; set; }
    public float EftDur { get; set; }
    public string? SoundEffect { get; set; }

    /// <summary>Who deals it, if not the caster.</summary>
    public string? OverrideSrc { get; set; }

    /// <summary>Whether the damage ends with the shield.</summary>
    public bool IsCostShieldOnly { get; set; }
    public bool IsForceCritical { get; set; }

    private bool IsAttack => DamageType is -1 or -2;
    private bool IsSkill => DamageType is 0 or 2;
    private bool IsRanged => DamageType is -2 or 2;

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var attacker = string.IsNullOrEmpty(OverrideSrc) ? cast.CastRole : BattleConvertor.GetRoleInstance(battle, cast, OverrideSrc);
        // The dodge stands last in the test, so only a basic attack on a living target draws a
        // random number for it or leaves a dodge note.
        if (attacker is null || role.Stat.IsDead || IsAttack && IsDodged(battle, cast, attacker, role))
            return;
        if (role.Buff.GetBuffLevel("霸体") >= 1)
        {
            battle.View.RoleShowStateText(role, "霸体!");
            return;
        }

        var amount = Float(DamageVal);
        if (DamageType == 3)
            amount *= 1 - (float)role.Team.ValueDict.GetValueOrDefault("teamTakeBuffDamageUp");
        else if (DamageType != 1)
            amount *= 1 + Bonus(battle, attacker, role);
        amount *= 1 + (float)attacker.Team.ValueDict.GetValueOrDefault("teamDamageMultiple");
        // RollCritical stands last because it counts an attempt and draws a random number even
        // when it fails. Damage that can't be critical must not touch that count.
        var isCritical = (IsAttack || IsSkill || DamageType == 3 && IsFromCriticalBuff(cast)) && RollCritical(battle, attacker);
        if (isCritical)
            amount *= (float)attacker.Attr["criticald_p"] + 1.5f;
        amount = amount <= 0 ? 1 : amount;

        // Noted before the triggers run, so OnDamage can read this hit's amount. It is the amount
        // before StandLast lowers it.
        Remember(attacker, amount);
        if (!cast.IgnoreTrigger)
            attacker.Trigger.OnDamage(role, cast, DamageType);
        // Comes after OnDamage, so an "undead" flag set by that trigger still counts for this hit.
        amount = StandLast(role, amount);
        // BeHit is told who gave the buff, if a buff does the damage; bonuses and triggers go by
        // the attacker.
        var source = (cast.CastSource as BattleBuffInstance)?.buffSource ?? attacker;
        // Whoever dies of it is taken off the field.
        var place = role.Transform.PositionVec3;
        // Math.Round takes halves to the even number: 12.5 is passed on as 12, 13.5 as 14.
        role.Stat.BeHit(source, cast, (int)Math.Round(amount), DamageType, cast.IgnoreTrigger, IsCostShieldOnly, isCritical);

        if (!string.IsNullOrEmpty(EftPath))
            battle.View.PlayEffect(EftPath, EftDur, place + Vector3.Up, QuaternionServer.QuaternionToEuler(role.Transform.Rotation));
        battle.View.PlaySound(role, SoundEffect);
        if (!cast.IgnoreTrigger)
            attacker.Trigger.AfterDamage(role, cast, DamageType);
    }

    /// <summary>Who dodges one hit of an attack dodges all of them.</summary>
    private static bool IsDodged(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance attacker, BattleRoleInstance role)
    {
        const string Dodged = "CMD__dodge__damage";
        var flags = attacker.Stat.BattleFlagDic;
        // A sure dodge, or one already noted for this cast, decides without a random draw. A cast
        // without a key never matches the note, so its hits are tested one by one.
        if (!role.Attr.DodgeCommonAttack
            && !(cast.CastSourceUniqueKey is { } key && flags.GetValueOrDefault(Dodged) == key)
            && BattleTools.ProbabilityTest(attacker.Attr.HitRate, battle.Random))
            return false;
        battle.View.RoleShowStateText(role, "闪避!");
        if (!cast.IgnoreTrigger)
            role.Trigger.OnDodgeCommonAttack(attacker, cast);
        flags[Dodged] = cast.CastSourceUniqueKey ?? "";
        return true;
    }

    /// <summary>The share by which both sides raise or lower the damage.</summary>
    private float Bonus(BattleInstance battle, BattleRoleInstance attacker, BattleRoleInstance role)
    {
        BattleRoleAttributeModule own = attacker.Attr, other = role.Attr;
        // Counted in percent points and divided by 100 at the end, where values join that are
        // fractions already. AttackUp 30 against DefenceUp 10 gives 20 points, so 0.2; with
        // teamAllDamageUp at 0.1 the share is 0.3, and Execute multiplies by 1.3.
        var percent = own.AttackUp - own.AttackDown + other.DamageAmplify - other.DefenceUp;
        if (IsRanged)
            percent -= other.RangeDefenceUp;
        if (role.Buff.GetBuffLevel("晕眩") > 0)
            percent += (float)other["attackUp_to_晕眩"];
        if (role.Buff.GetBuffLevel("定身") > 0)
            percent += (float)other["attackUp_to_定身"];
        if (own.AttackUpByDistance is > 0 and var byDistance)
        {
            percent += MathF.Min(
                Vector3.Distance(attacker.Transform.PositionVec3, role.Transform.PositionVec3) * byDistance, own.AttackUpByDistanceMax);
        }
        if (own["attack_up_by_debuff"] is > 0 and var byDebuff && role.Buff.Count(BUFF_TYPE.DEBUFF) > 0)
            percent += (float)byDebuff;
        if (IsAttack && other["streamers_sing_into_the_sky"] is > 0 and var byMates)
        {
            percent -= MathF.Min(
                battle.RoleHelper.GetFightingTeammatesWithinRange(role, 3) * (float)byMates, (float)other["streamers_sing_into_the_sky_max"]);
        }

        var share = percent / 100 - other.AntiAllDamage + Team(attacker, "teamAllDamageUp") + Team(role, "teamTakeAllDamageUp");
        if (IsAttack)
            share += (float)(own["atkdmg_p"] - other["anti_atkdmg_p"]) + Team(attacker, "teamAttackDamageUp") + Team(role, "teamTakeAttackDamageUp");
        if (IsSkill)
            share += (float)(own["skilldmg_p"] - other["anti_skilldmg_p"]);
        return share;

        static float Team(BattleRoleInstance role, string name) => (float)role.Team.ValueDict.GetValueOrDefault(name);
    }

    private static bool IsFromCriticalBuff(in BattleCastContext cast) =>
        cast.CastSource is BattleBuffInstance { buffSource: { } source } && source.Attr["buffCritical"] > 0;

    /// <summary>The chance grows with every attempt until one succeeds.</summary>
    private bool RollCritical(BattleInstance battle, BattleRoleInstance attacker)
    {
        var flags = attacker.Stat.BattleFlagDic;
        // The count includes this attempt. It is kept with the attacker, so it runs on across
        // targets and casts until a success sets it to 0.
        var times = flags.TryGetValue(CriticalTimes, out var text) ? Int(text) + 1 : 1;
        flags[CriticalTimes] = times.Text();
        // A criticalp_p of 0.1 and the basic 0.15 pick row 25 of the table. If a row's chance is
        // 0.1, the third attempt in a row succeeds with 0.3.
        var percent = Math.Clamp((int)MathF.Floor(((float)attacker.Attr["criticalp_p"] + 0.15f) * 100), 0, 100);
        var chance = Float(ConfigTable.Get<CriticalCDataBean>(percent)?.Value ?? throw new KeyNotFoundException($"没有暴击率{percent}"));
        // The roll comes before IsForced, so a forced critical hit uses up a random number as
        // well, and it resets the count like any other.
        if (!(chance * times > battle.Random.NextDouble()) && !IsForced(attacker))
            return false;
        flags[CriticalTimes] = "0";
        return true;
    }

    private bool IsForced(BattleRoleInstance attacker)
    {
        if (IsForceCritical || attacker.Attr.CriticalHit)
            return true;
        var magazine = attacker.Attr["科技弹匣"];
        // A magazine of 2 needs a "火炮装填" of at least 6; a missing note counts as 0.
        return magazine >= 1 && double.IsFinite(magazine)
            && Int(attacker.Stat.BattleFlagDic.GetValueOrDefault("火炮装填", "0")) >= (int)magazine + 4;
    }

    private void Remember(BattleRoleInstance attacker, float amount)
    {
        var flags = attacker.Stat.BattleFlagDic;
        flags["CMD__last_damage"] = amount.Text();
        flags["CMD__last_damage_type"] = DamageType.Text();
        if (!IsAttack)
            return;
        flags["CMD__last_common_damage"] = amount.Text();
        flags["CMD__last_common_damage_type"] = DamageType.Text();
    }

    /// <summary>Once, a hit leaves somebody a last hit point.</summary>
    private static float StandLast(BattleRoleInstance role, float amount)
    {
        if (role.Stat.BattleFlagDic.GetValueOrDefault("undead") != "1")
            return amount;
        role.Stat.BattleFlagDic["undead"] = "0";
        // At 40 hit points, a hit of 100 becomes 39 and leaves 1.
        return amount > role.Stat.Hp ? role.Stat.Hp - 1 : amount;
    }
}
