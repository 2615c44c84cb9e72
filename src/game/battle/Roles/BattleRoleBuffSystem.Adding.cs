/*
 * Puts a buff on a role, from the first check to the triggers that announce it. Immunity and
 * resistance may refuse it, then the bonuses of role and team change its level and time, and only
 * then is it merged with what the role already has under that key. Once it is in the list, its
 * attribute affixes are added, its commands are handed over, and the role and its enemies are
 * told. Modifiers are read from the role's battle flags, its attributes and its team's values.
 */
namespace K7.BattleSystem;

public sealed partial class BattleRoleBuffSystem
{
    /// <summary>Null when the role can't have it.</summary>
    public BattleBuffInstance? AddBuff(string? buffKey, float time, int level, int cardLevel, BattleRoleInstance? castRole, bool hideText)
    {
        if (string.IsNullOrEmpty(buffKey) || BattleAssetLoader.Get<BuffAsset>(buffKey) is not { } asset || IsImmune(buffKey))
            return null;
        var buff = new BattleBuffInstance(_role, buffKey, time, level, cardLevel, castRole);
        if (!Resist(buff) || !Extend(buff, asset))
            return null;
        List<BattleTriggerInstance>? beats = null;
        if (asset.MergeLevel >= 1 && asset.Type is BUFF_TYPE.BUFF or BUFF_TYPE.DEBUFF && GetBuffLevel(buffKey) is > 0 and var had)
        {
            // Read before Merge, which removes the old buffs whose timers these are.
            beats = _role.Trigger.TimersOf(First(buffKey)!);
            Merge(buff, asset, had);
        }

        buffs.Add(buff);
        if (!hideText)
            _battle.View.RoleShowStateText(_role, $"{asset.Name} +{buff.BuffLevel}");
        ChangeAttributes(buff, asset, level);
        SkillCastHelper.AddCmdToExecuteList(
            _battle, new BattleCastContext { CastSource = buff, CastRole = _role, CardLevel = cardLevel }, asset.TriggerCmds);
        if (beats is not null)
        {
            // A poison that is renewed every second would never hurt if it began anew each time.
            foreach (var (timer, before) in _role.Trigger.TimersOf(buff).Zip(beats))
                timer.KeepBeatOf(before);
        }
        _battle.View.PlayBuffEffect(_role, buffKey, buff.RemainTime);
        Tell(buff, asset);
        return buff;
    }

    /// <summary>
    /// The flag counts by merely being there, whatever its value; the attribute must be above 0.
    /// </summary>
    private bool IsImmune(string key) =>
        _role.Stat.BattleFlagDic.ContainsKey("CMD__immune_" + key) || _role.Attr["CMD__immune_" + key] > 0;

    /// <summary>False when nothing of it is left.</summary>
    private bool Resist(BattleBuffInstance buff)
    {
        var name = "CMD__resistance_" + buff.Key;
        // Flag and attribute add up to a percentage: 20 and 10 turn 10 seconds into 7, and 100 or
        // more refuses the buff.
        var resistance = Flag(name) + (float)_role.Attr[name];
        if (resistance == 0)
            return true;
        buff.RemainTime *= 1 - resistance / 100;
        return buff.RemainTime > 0;
    }

    /// <summary>What the role and its team add to every buff or debuff. False when nothing is left.</summary>
    private bool Extend(BattleBuffInstance buff, BuffAsset asset)
    {
        switch (asset.Type)
        {
            case BUFF_TYPE.DEBUFF:
                buff.BuffLevel += (int)Flag("CMD__extra_debuff_level");
                buff.RemainTime += Flag("CMD__extra_debuff_time") + Math.Max(_role.Attr.DebuffExtend, 0);
                if (!_role.Team.ValueDict.TryGetValue("teamDebuffLastTimeUp", out var share))
                    return true;
                // The team's share is a fraction, not a percentage, and also lengthens the seconds
                // just added: (8 + 2) with 0.5 gives 15.
                buff.RemainTime *= 1 + (float)share;
                return buff.RemainTime > 0;
            case BUFF_TYPE.BUFF:
                buff.BuffLevel += (int)Flag("CMD__extra_buff_level");
                // Taken from the level that already has the flat bonus, and rounded up: level 2
                // plus 1 is 3, 50 percent of it is 1.5, so 2 more make 5.
                buff.BuffLevel += (int)MathF.Ceiling(Flag("CMD__extra_buff_level_mul") * buff.BuffLevel * 0.01f);
                buff.RemainTime += Flag("CMD__extra_buff_time") + Math.Max(_role.Attr.BuffExtend, 0);
                return true;
            default:
                return true;
        }
    }

    /// <summary>Takes over the levels of those that are there, which go. Where no level is left to gain, the longer one counts.</summary>
    private void Merge(BattleBuffInstance buff, BuffAsset asset, int had)
    {
        buff.BuffLevel += had;
        // With a maximum of 5, had 4 and a new 2 make 6, so the longer time is kept; 3 and 2 just
        // reach 5 and the new buff's own time stands.
        if (buff.BuffLevel > asset.MaxLevel)
        {
            buff.RemainTime = MathF.Max(buff.RemainTime, First(buff.Key)!.RemainTime);
            if (asset.Type == BUFF_TYPE.BUFF)
                buff.BuffLevel = asset.MaxLevel;
        }
        // The new buff isn't in the list yet, so only the old ones match. They must go last, since
        // their remaining time is read above.
        RemoveBuffs(buffs.FindAll(old => old.Key == buff.Key));
    }

    private void ChangeAttributes(BattleBuffInstance buff, BuffAsset asset, int level)
    {
        foreach (var effect in asset.AttrEffect.Split('|'))
        {
            // Each piece is a name and an expression, split at the first comma, so the expression
            // may hold commas itself. A piece without one is skipped, as when there are no
            // effects.
            var comma = effect.IndexOf(',');
            if (comma < 0)
                continue;
            var value = BattleConvertor.CalculateFields(
                BattleConvertor.ConvertRuntimeVar(_battle, _role, null, buff, level, effect[(comma + 1)..]));
            var affix = new BattleAffixInstance(BattleAffixInstance.Attribute, effect[..comma] + "#" + value, "BUFF_" + buff.Key);
            // The buff keeps the very affix objects that the role gets, because RemoveAffix needs
            // the affix itself to take its share out of the sum.
            buff.BindAffix.Add(affix);
            _role.Affix.AddAffix(affix);
        }
    }

    private void Tell(BattleBuffInstance buff, BuffAsset asset)
    {
        if (asset.Type is not (BUFF_TYPE.BUFF or BUFF_TYPE.DEBUFF))
            return;
        var good = asset.Type == BUFF_TYPE.BUFF;
        // Set before the triggers fire, so that whatever they start can already read which buff
        // came last.
        _role.Stat.BattleFlagDic[good ? "CMD__last_buff" : "CMD__last_debuff"] = buff.Key;
        _role.Trigger.Fire(good ? BattleTriggerKey.OnAddBuff : BattleTriggerKey.OnAddDebuff, buff);
        // Enemies' triggers are given the role that got the buff, whereas its own are given the
        // buff.
        foreach (var enemy in _battle.RoleHelper.GetFightingEnemies(_role.Team.Id))
            enemy.Trigger.Fire(good ? BattleTriggerKey.OnEnemyAddBuff : BattleTriggerKey.OnEnemyAddDeBuff, _role);
    }

    /// <summary>
    /// A flag that isn't set reads as 0, which leaves the sums above unchanged.
    /// </summary>
    private float Flag(string name) => _role.Stat.BattleFlagDic.TryGetValue(name, out var text) ? BattleNumbers.Float(text) : 0;
}
