/*
 * Base for stat holders that keep numbers and triggers by name. Reads never add entries: a missing
 * name gives the caller's default, or 0 or an empty text for trigger parameters. Subclasses fill
 * TriggerDict through AddOrMergeTriggers.
 */
namespace RV58.Server.Shared;

/// <summary>Named numbers, and the effects that they come from, one for each name.</summary>
public abstract class StatTable
{
    public Dictionary<string, double> ValueDict { get; set; } = [];
    public Dictionary<string, TriggerDelegate> TriggerDict { get; set; } = [];

    /// <summary>
    /// The cast cuts off the fraction: a stored 2.9 reads as 2.
    /// </summary>
    public int GetValueInt(string key, int defaultValue) => ValueDict.TryGetValue(key, out var value) ? (int)value : defaultValue;
    public double GetValueDouble(string key, double defaultValue) => ValueDict.GetValueOrDefault(key, defaultValue);

    public int GetTriggerValueInt(string triggerName, int index) => TriggerDict.GetValueOrDefault(triggerName)?.GetParamInt(index) ?? 0;
    public double GetTriggerValueDouble(string triggerName, int index) => TriggerDict.GetValueOrDefault(triggerName)?.GetParamDouble(index) ?? 0;
    public string GetTriggerValueString(string triggerName, int index) => TriggerDict.GetValueOrDefault(triggerName)?.GetParamString(index) ?? "";

    /// <summary>Keeps a copy, since rows and saved pieces share theirs.</summary>
    public static void AddOrMergeTriggers(Dictionary<string, TriggerDelegate> triggers, TriggerDelegate d)
    {
        // Merge changes the stored copy, which is why the first trigger of a name isn't put in
        // itself. The name must not be null, as a dictionary takes no null key.
        if (triggers.TryGetValue(d.Name!, out var known))
            known.Merge(d);
        else
            triggers.Add(d.Name!, new(d.Name, d.ArgvsString));
    }
}
