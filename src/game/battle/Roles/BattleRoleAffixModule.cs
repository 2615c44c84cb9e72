/*
 * Keeps running sums of a role's affixes, so that reading an attribute is one lookup instead of a
 * walk over its contributors. The single contributions are held by PK, with one sum for each PK,
 * and attribute sums can also be reached by bare name. AddAffix and RemoveAffix alone change these
 * three dictionaries and must keep them in step; the bulk removals go through RemoveAffix.
 */
namespace K7.BattleSystem;

/// <summary>
/// All affixes of a role and their sums. Taking away what came from one place takes exactly its contribution away.
/// </summary>
public sealed class BattleRoleAffixModule(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    private const string AttributePrefix = BattleAffixInstance.Attribute + ":";

    private readonly Dictionary<string, List<BattleAffixInstance>> allAffixes = [];
    private readonly Dictionary<string, BattleAffixInstance> mergedAffixes = [];

    // Attributes are read thousands of times a second: their sums by their bare names.
    private readonly Dictionary<string, BattleAffixInstance> attributes = [];

    public void AddAffix(BattleAffixInstance affix)
    {
        if (!allAffixes.TryGetValue(affix.PK, out var same))
            allAffixes.Add(affix.PK, same = []);
        same.Add(affix);
        if (mergedAffixes.TryGetValue(affix.PK, out var sum))
        {
            // The attributes dictionary holds this same object, so the bare name sees the new sum
            // too.
            sum.Add(affix);
            return;
        }
        mergedAffixes.Add(affix.PK, sum = affix.BeginSum());
        // "a:maxhp" is entered as "maxhp", the form in which GetAdditionAttribute is asked.
        if (affix.PK.StartsWith(AttributePrefix, StringComparison.Ordinal))
            attributes.Add(affix.PK[AttributePrefix.Length..], sum);
    }

    public void RemoveAffix(BattleAffixInstance battleAffix)
    {
        var pk = battleAffix.PK;
        // An affix that isn't held changes nothing, so none is subtracted twice.
        if (!allAffixes.TryGetValue(pk, out var same) || !same.Remove(battleAffix))
            return;
        if (same.Count > 0)
        {
            mergedAffixes[pk].Subtract(battleAffix);
            return;
        }
        // With its last contributor a sum is dropped, not counted down to zero: HasAffix turns
        // false and no rounding error stays behind.
        allAffixes.Remove(pk);
        mergedAffixes.Remove(pk);
        if (pk.StartsWith(AttributePrefix, StringComparison.Ordinal))
            attributes.Remove(pk[AttributePrefix.Length..]);
    }

    public void RemoveAffixesBySourceKey(string sourceKey) => RemoveAll(affix => affix.Source == sourceKey);

    public void RemoveAffixesByAffixKey(string affixKey) => RemoveAll(affix => affix.Key == affixKey);

    /// <summary>The sum of an attribute; 0 when nothing contributes.</summary>
    public double GetAdditionAttribute(string attribute) => attributes.TryGetValue(attribute, out var sum) ? sum.KeyArgv : 0;

    public BattleAffixInstance? GetMergedAffix(string key) => mergedAffixes.GetValueOrDefault(key);

    /// <summary>Null when there is none.</summary>
    public List<BattleAffixInstance>? GetAllMergedAffixes() => mergedAffixes.Count == 0 ? null : [.. mergedAffixes.Values];

    public bool HasAffix(string pk) => allAffixes.ContainsKey(pk);

    private void RemoveAll(Func<BattleAffixInstance, bool> isMeant)
    {
        // Copied first, because RemoveAffix changes the very collections that are being walked.
        foreach (var affix in allAffixes.Values.SelectMany(same => same).Where(isMeant).ToArray())
            RemoveAffix(affix);
    }
}
