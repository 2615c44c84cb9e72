/*
 * Holds a task of the day and reads its state from the flags of the day, which the caller passes
 * in. GetConditionKey turns the condition into a counter's key and a goal, and IsCompleted and
 * ProgressString set the counter against that goal. Whether the reward was collected is a flag of
 * its own, which neither of them looks at.
 */
using System.Globalization;

namespace RV58.Server.Shared;

/// <summary>A task of the day. Its condition is a name and a count: win_leitai#3.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class DailyTaskNode
{
    public string? Id { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
    public string? Desc { get; set; }
    public string? Title { get; set; }
    public string? Condition { get; set; }

    /// <summary>
    /// The two prefixes keep counters and collect flags apart within one dictionary.
    /// </summary>
    public const string CONDITION_PRE = "dailytask_condition_";
    public const string COLLECT_PRE = "dailytask_collect_";
    public const string GATHER_MONEY = CONDITION_PRE + "gather_money";
    public const string WIN_LEITAI = CONDITION_PRE + "win_leitai";
    public const string WIN_RANK = CONDITION_PRE + "win_rank";
    public const string ENHANCE_EQUIP = CONDITION_PRE + "enhance_equip";
    public const string WIN_BOSS = CONDITION_PRE + "win_boss";

    /// <summary>The counter among the flags of the day; empty when the condition can't be read.</summary>
    public string GetConditionKey(out int count)
    {
        count = 0;
        // Exactly two parts are needed: null, "win_leitai" and "a#3#4" all end here, with a count
        // of 0.
        if (Condition?.Split('#') is not [var name, var needed])
            return "";
        // win_leitai#3 gives 3 and the key dailytask_condition_win_leitai. A count that is no
        // number throws.
        count = int.Parse(needed, CultureInfo.InvariantCulture);
        return CONDITION_PRE + name;
    }

    /// <summary>
    /// A missing counter means not completed, even when the goal is 0.
    /// </summary>
    public bool IsCompleted(SaveableIntDictionary kvs) => kvs.TryGetValue(GetConditionKey(out var needed), out var count) && count >= needed;
    public string GetCollectKey() => COLLECT_PRE + Id;
    /// <summary>
    /// The key's presence is enough; its value isn't read.
    /// </summary>
    public bool HasCollected(SaveableIntDictionary kvs) => kvs.ContainsKey(GetCollectKey());
    /// <summary>
    /// The goal is no cap: a counter of 5 shows as 5/3. The key has to be built first, as that also
    /// sets needed.
    /// </summary>
    public string ProgressString(SaveableIntDictionary kvs) => kvs.ValueOr(GetConditionKey(out var needed), 0).Text() + "/" + needed.Text();
}
