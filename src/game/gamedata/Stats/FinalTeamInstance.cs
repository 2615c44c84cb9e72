/*
 * Gathers a team into one StatTable: the triggers are merged by name, and the heroes' soul
 * strengths are added up in the constructor, so changing the list later leaves the total as it
 * was.
 */
namespace RV58.Server.Shared;

/// <summary>Heroes who fight together.</summary>
public sealed class FinalTeamInstance : StatTable
{
    public FinalTeamInstance(List<FinalHeroInstance> finalHeroInstances, List<TriggerDelegate> triggers)
    {
        FinalHeroInstances = finalHeroInstances;
        foreach (var trigger in triggers)
            AddOrMergeTriggers(TriggerDict, trigger);
        SoulStrength = finalHeroInstances.Sum(hero => hero.SoulStrength);
    }

    public List<FinalHeroInstance> FinalHeroInstances { get; set; }

    public int SoulStrength
    {
        // Kept in ValueDict, so a write under that key changes this too.
        get => GetValueInt(nameof(SoulStrength), 0);
        set => ValueDict[nameof(SoulStrength)] = value;
    }
}
