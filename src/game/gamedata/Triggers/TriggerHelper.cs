namespace RV58.Server.Shared;

/// <summary>Saved effects as battles and screens use them: at a level, and with equal ones added up.</summary>
public static class TriggerHelper
{
    public static TriggerDelegate ToDelegate(this Trigger trigger) => new(trigger.Name, trigger.ArgvsString);

    public static List<TriggerDelegate> ToDelegateList(this IReadOnlyList<Trigger> triggers) => [.. triggers.Select(ToDelegate)];

    /// <summary>With the arguments that the effect's row has for this level. Null when there is no such row.</summary>
    public static TriggerDelegate? ToDelegateWithLevel(this Trigger trigger, int level)
    {
        if (TriggerBean.Get(trigger.Name) is { } row)
            return new(trigger.Name, string.Join('#', GetMainTriggerTotalEffectByLevel(row, level)));
        KXUtils.LogError("未找到" + trigger.Name + "的TriggerBean");
        return null;
    }

    public static List<string> GetMainTriggerTotalEffectByLevel(TriggerBean? row, int level) =>
        row is null ? [] : [.. (row.triggerLevelValues![level - 1].argvs ?? []).Select(argument => argument.value ?? "")];

    /// <summary>To be shown: the main effect of a piece at its level.</summary>
    public static Trigger? GetMainTriggerTotalEffectByLevel(Trigger trigger, int level) => TriggerBean.Get(trigger.Name) is { } row
        ? new(SPojoContextCurrent.SharedDummy, false, row.key, string.Join('#', GetMainTriggerTotalEffectByLevel(row, level)))
        : null;

    /// <summary>New effects, one for each name. The given ones stay as they are.</summary>
    public static List<Trigger> MergeTrigger(IReadOnlyList<Trigger> list)
    {
        var merged = new List<Trigger>();
        foreach (var trigger in list)
            if (merged.Find(known => known.Name == trigger.Name) is { } same)
                same.Merge(trigger);
            else
                merged.Add(new(SPojoContextCurrent.SharedDummy, true, trigger.Name, trigger.ArgvsString));
        return merged;
    }

    /// <inheritdoc cref="MergeTrigger"/>
    public static List<TriggerDelegate> MergeTriggerDelegates(List<TriggerDelegate> triggers)
    {
        var merged = new List<TriggerDelegate>();
        foreach (var trigger in triggers)
            if (merged.Find(known => known.Name == trigger.Name) is { } same)
                same.Merge(trigger);
            else
                merged.Add(new(trigger.Name, trigger.ArgvsString));
        return merged;
    }
}
