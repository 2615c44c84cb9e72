namespace K7.BattleSystem;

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
