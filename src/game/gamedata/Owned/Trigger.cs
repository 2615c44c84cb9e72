using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Serialization;

namespace RV58.Server.Shared;

/// <summary>One effect of a piece or an orb: a name, and arguments joined by '#'.</summary>
public sealed partial class Trigger(SPojoDomain domain, bool ignoreSubmit = false) : SaveablePojo(domain, ignoreSubmit)
{
    public static readonly string[] EmptyOneStrings = [""];

    private string[]? arguments;
    private string? identity;

    public Trigger(SPojoDomain domain) : this(domain, false) { }

    /// <param name="ignoreSubmit">Keeps it out of saves and differences.</param>
    public Trigger(SPojoDomain domain, bool ignoreSubmit, string? name, string? argvs) : this(domain, ignoreSubmit) => SetNameAndArgvs(name, argvs);

    [XmlAttribute("name")]
    public string? Name
    {
        get => Get(nameof(Name), null);
        set
        {
            Save(nameof(Name), value);
            ReCalcPK();
        }
    }

    [XmlAttribute("argvs")]
    public string? ArgvsString
    {
        get => Get(nameof(ArgvsString), null);
        set => SetNameAndArgvs(Name, value);
    }

    [XmlIgnore, SPojoIgnore]
    public string[] Argvs
    {
        get
        {
            if (arguments is null)
                ResetArgvs(ArgvsString);
            return arguments!;
        }
    }

    [SPojoIgnore]
    public override string? PK
    {
        get
        {
            if (string.IsNullOrEmpty(identity))
                ReCalcPK();
            return identity;
        }
    }

    public void ReCalcPK() => identity = Name + "_" + ArgvsString;

    public void SetNameAndArgvs(string? n, string? a)
    {
        Save(nameof(Name), n);
        Save(nameof(ArgvsString), a);
        ResetArgvs(a);
        ReCalcPK();
    }

    public void ResetArgvs(string? v) =>
        arguments = string.IsNullOrEmpty(v) ? EmptyOneStrings : [.. v.Split('#').Select(argument => argument.StartsWith('.') ? "0" + argument : argument)];

    public int GetArgvsLength() => Argvs.Length;
    public string GetParamString(int index) => Argvs[index];

    /// <summary>A whole number, at least 0.</summary>
    public int GetParamInt(int index) => Math.Max(0,
        int.TryParse(Argvs[index], CultureInfo.InvariantCulture, out var number) ? number : (int)double.Parse(Argvs[index], CultureInfo.InvariantCulture));

    /// <summary>0 when it can't be read.</summary>
    public double GetParamDouble(int index)
    {
        if (index < Argvs.Length && double.TryParse(Argvs[index], CultureInfo.InvariantCulture, out var number))
            return number;
        KXUtils.LogError("某个trigger的参数个数配置错误:" + Name);
        return 0;
    }

    /// <summary>Adds the arguments of the same effect, place by place. False when it isn't the same.</summary>
    public bool Merge(Trigger t)
    {
        if (t.Name != Name || t.Argvs.Length != Argvs.Length)
            return false;
        ArgvsString = string.Join('#', Enumerable.Range(0, Argvs.Length).Select(i => (GetParamDouble(i) + t.GetParamDouble(i)).ToString("G15", CultureInfo.InvariantCulture)));
        return true;
    }

    /// <summary>What players read.</summary>
    public override string ToString() => TriggerBean.Get(Name)?.desc is { } desc
        ? string.Format(CultureInfo.InvariantCulture, desc, [.. Argvs.Select(argument => TwoDecimals().Replace(argument, "$1"))])
        : $"[词条: {Name}, 参数：{ArgvsString}]";

    protected override void ClearCache() => (arguments, identity) = (null, null);

    [GeneratedRegex(@"(\d+\.\d{1,2})\d*")]
    private static partial Regex TwoDecimals();
}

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
