namespace K7.BattleSystem;

/// <summary>The buffs of a role, in the order in which it got them.</summary>
public sealed partial class BattleRoleBuffSystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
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
}
