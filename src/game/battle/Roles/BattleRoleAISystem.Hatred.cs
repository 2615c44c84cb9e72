namespace K7.BattleSystem;

public sealed partial class BattleRoleAISystem
{
    private readonly Dictionary<BattleRoleInstance, int> hatred = [];

    /// <summary>Is added to all hatred that this role earns.</summary>
    public int hatredExtra { get; set; }

    /// <summary>The share by which this role earns more hatred.</summary>
    public float hatredAddFactor { get; set; }

    /// <summary>How many have begun to hate the role.</summary>
    public int beHatredCount { get; private set; }

    public int GetHatredVal(BattleRoleInstance tagUnit) => hatred.GetValueOrDefault(tagUnit);

    public void AddHatredVal(BattleRoleInstance tagUnit, int addVal)
    {
        if (tagUnit.Team == _role.Team)
            return;
        var gain = (int)(MathF.Max(tagUnit.AI.hatredAddFactor + 1, 0.1f) * (addVal + tagUnit.AI.hatredExtra));
        if (!hatred.TryGetValue(tagUnit, out var now))
            tagUnit.AI.beHatredCount++;
        if (now + gain > 0)
            hatred[tagUnit] = now + gain;
        else
            hatred.Remove(tagUnit);
    }

    public void RemoveFromHatredList(BattleRoleInstance tagUnit) => hatred.Remove(tagUnit);

    public void ClearHatredList() => hatred.Clear();
}
