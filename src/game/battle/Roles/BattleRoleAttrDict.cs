namespace K7.BattleSystem;

/// <summary>The attributes of a role by name, as they are now. A summon may read those of its master.</summary>
public sealed class BattleRoleAttrDict(BattleRoleInstance owner)
{
    public double this[string key] => owner.Affix.GetAdditionAttribute(key);

    /// <param name="key">What an affix is about: "a:maxhp".</param>
    public bool HasKey(string key) => owner.Affix.HasAffix(key);
}
