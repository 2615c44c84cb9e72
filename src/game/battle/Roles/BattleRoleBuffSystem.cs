namespace K7.BattleSystem;

/// <summary>The buffs of a role, in the order in which it got them.</summary>
public sealed class BattleRoleBuffSystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    private readonly List<BattleBuffInstance> buffs = [];

    /// <summary>The one that went last.</summary>
    public BattleBuffInstance? curRemoveBuff { get; private set; }

    public List<BattleBuffInstance> GetAllBuffs() => buffs;

    /// <summary>Null when there is no such buff in the game.</summary>
    public List<BattleBuffInstance>? GetBuff(string _buffID) =>
        BattleAssetLoader.Has<BuffAsset>(_buffID) ? buffs.FindAll(buff => buff.Key == _buffID) : null;

    public bool Has(string key) => First(key) is not null;

    internal BattleBuffInstance? First(string key)
    {
        foreach (var buff in buffs)
        {
            if (buff.Key == key)
                return buff;
        }
        return null;
    }

    /// <summary>One of a kind, drawn by lot.</summary>
    internal BattleBuffInstance? Any(BattleInstance battle, BUFF_TYPE type) =>
        BattleTools.GetRandomElement(buffs.FindAll(buff => buff.BuffAsset?.Type == type), battle.Random);

    public int Count(BUFF_TYPE type)
    {
        var count = 0;
        foreach (var buff in buffs)
        {
            if (buff.BuffAsset?.Type == type)
                count++;
        }
        return count;
    }

    /// <summary>The highest of several side by side; merging ones count together.</summary>
    public int GetBuffLevel(string _buffID)
    {
        if (!Has(_buffID) || BattleAssetLoader.Get<BuffAsset>(_buffID) is not { } asset)
            return 0;
        var level = 0;
        foreach (var buff in buffs)
        {
            if (buff.Key == _buffID)
                level = asset.MergeLevel < 1 ? Math.Max(level, buff.BuffLevel) : level + buff.BuffLevel;
        }
        return Math.Min(level, asset.MaxLevel);
    }

    /// <summary>Time stands still for whoever doesn't fight.</summary>
    public void OnUpdate(float dt)
    {
        if (!_role.Stat.IsFighting)
            return;
        for (var i = buffs.Count - 1; i >= 0; i--)
        {
            // What goes may take others along.
            if (i < buffs.Count && (buffs[i].RemainTime -= dt) <= 0)
                RemoveBuff(buffs[i]);
        }
    }

    public void RemoveBuff(BattleBuffInstance buff)
    {
        if (!buffs.Contains(buff))
            return;
        foreach (var affix in buff.BindAffix)
            _role.Affix.RemoveAffix(affix);
        _role.Trigger.RemoveTrigger(buff);
        buffs.Remove(buff);
        if (!Has(buff.Key))
            _battle.View.DestroyBuffEffect(_role, buff.Key);
        if (buff.BuffAsset is { } asset)
        {
            curRemoveBuff = buff;
            if (asset.Type is BUFF_TYPE.BUFF or BUFF_TYPE.DEBUFF)
                _role.Trigger.Fire(asset.Type == BUFF_TYPE.BUFF ? BattleTriggerKey.OnRemoveBuff : BattleTriggerKey.OnRemoveDebuff, buff);
        }
        foreach (var child in buff.ChildBuffs.ToArray())
            child.Holder.Buff.RemoveBuff(child);
    }

    public void RemoveBuffs(List<BattleBuffInstance> obsoleteBuffs) => obsoleteBuffs.ForEach(RemoveBuff);

    /// <summary>Ends those effects that end when the role dies, or leaves the field; the newest first.</summary>
    internal void RemoveWhere(Func<BuffAsset, bool> ends)
    {
        for (var i = buffs.Count - 1; i >= 0; i--)
        {
            if (i < buffs.Count && buffs[i].BuffAsset is { } asset && ends(asset))
                RemoveBuff(buffs[i]);
        }
    }

    /// <param name="level">-1 removes them; else each loses so many levels.</param>
    public void RemoveBuffsByType(BUFF_TYPE type, int level)
    {
        foreach (var buff in buffs.FindAll(buff => buff.BuffAsset?.Type == type))
        {
            if (level == -1)
                RemoveBuff(buff);
            else
                MinusBuffLevel(buff.Key, level);
        }
    }

    /// <summary>The newest lose theirs first.</summary>
    public void MinusBuffLevel(string _buffID, int minusVal)
    {
        var gone = new List<BattleBuffInstance>();
        for (var i = buffs.Count - 1; i >= 0; i--)
        {
            var buff = buffs[i];
            if (buff.Key != _buffID)
                continue;
            if (minusVal < buff.BuffLevel)
            {
                buff.BuffLevel -= minusVal;
                break;
            }
            minusVal -= buff.BuffLevel;
            buff.BuffLevel = 0;
            gone.Add(buff);
        }
        RemoveBuffs(gone);
    }

    public void AddBuffTime(string _buffID, int addVal)
    {
        if (buffs.FindLast(buff => buff.Key == _buffID) is { } newest)
            newest.RemainTime += addVal;
    }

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

    private bool IsImmune(string key) =>
        _role.Stat.BattleFlagDic.ContainsKey("CMD__immune_" + key) || _role.Attr["CMD__immune_" + key] > 0;

    /// <summary>False when nothing of it is left.</summary>
    private bool Resist(BattleBuffInstance buff)
    {
        var name = "CMD__resistance_" + buff.Key;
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
                buff.RemainTime *= 1 + (float)share;
                return buff.RemainTime > 0;
            case BUFF_TYPE.BUFF:
                buff.BuffLevel += (int)Flag("CMD__extra_buff_level");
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
        if (buff.BuffLevel > asset.MaxLevel)
        {
            buff.RemainTime = MathF.Max(buff.RemainTime, First(buff.Key)!.RemainTime);
            if (asset.Type == BUFF_TYPE.BUFF)
                buff.BuffLevel = asset.MaxLevel;
        }
        RemoveBuffs(buffs.FindAll(old => old.Key == buff.Key));
    }

    private void ChangeAttributes(BattleBuffInstance buff, BuffAsset asset, int level)
    {
        foreach (var effect in asset.AttrEffect.Split('|'))
        {
            var comma = effect.IndexOf(',');
            if (comma < 0)
                continue;
            var value = BattleConvertor.CalculateFields(
                BattleConvertor.ConvertRuntimeVar(_battle, _role, null, buff, level, effect[(comma + 1)..]));
            var affix = new BattleAffixInstance(BattleAffixInstance.Attribute, effect[..comma] + "#" + value, "BUFF_" + buff.Key);
            buff.BindAffix.Add(affix);
            _role.Affix.AddAffix(affix);
        }
    }

    private void Tell(BattleBuffInstance buff, BuffAsset asset)
    {
        if (asset.Type is not (BUFF_TYPE.BUFF or BUFF_TYPE.DEBUFF))
            return;
        var good = asset.Type == BUFF_TYPE.BUFF;
        _role.Stat.BattleFlagDic[good ? "CMD__last_buff" : "CMD__last_debuff"] = buff.Key;
        _role.Trigger.Fire(good ? BattleTriggerKey.OnAddBuff : BattleTriggerKey.OnAddDebuff, buff);
        foreach (var enemy in _battle.RoleHelper.GetFightingEnemies(_role.Team.Id))
            enemy.Trigger.Fire(good ? BattleTriggerKey.OnEnemyAddBuff : BattleTriggerKey.OnEnemyAddDeBuff, _role);
    }

    private float Flag(string name) => _role.Stat.BattleFlagDic.TryGetValue(name, out var text) ? BattleNumbers.Float(text) : 0;
}

/// <summary>A state that a role has for a time.</summary>
public sealed class BattleBuffInstance(BattleRoleInstance holder, string key, float time, int level, int cardLevel, BattleRoleInstance? source)
    : IBattleCastSource
{
    public string Key { get; } = key;

    /// <summary>The role that has it.</summary>
    public BattleRoleInstance Holder { get; } = holder;
    public BuffAsset? BuffAsset => BattleAssetLoader.Get<BuffAsset>(Key);

    /// <summary>In seconds.</summary>
    public float RemainTime { get; set; } = time;
    public int BuffLevel { get; set; } = level;

    /// <summary>The level of the card or skill that gave the effect.</summary>
    public int CardLevel { get; } = cardLevel;

    /// <summary>Who gave it.</summary>
    public BattleRoleInstance? buffSource { get; private set; } = source;

    /// <summary>What it does to the role's attributes.</summary>
    public List<BattleAffixInstance> BindAffix { get; } = [];

    public BattleBuffInstance? ParentBuff { get; private set; }
    public List<BattleBuffInstance> ChildBuffs { get; } = [];

    /// <summary>The child, maybe on another role, ends with this one. There is one at most.</summary>
    public void AddChild(BattleBuffInstance? childrenBuff)
    {
        if (childrenBuff is null)
            return;
        ChildBuffs.Clear();
        childrenBuff.ParentBuff = this;
        childrenBuff.buffSource = buffSource;
        ChildBuffs.Add(childrenBuff);
    }

    public override string ToString() => Key;
}
