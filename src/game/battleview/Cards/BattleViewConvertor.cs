using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using K7.BattleSystem.Utility;
using KXFrameWork.ConfigTable;
using RV58.Bean;

namespace Scripts.GUI;

/// <summary>
/// Makes the texts that screens show of what authors write: <c>"造成[&amp;[%dps%]*6&amp;]点伤害"</c> becomes 造成3120点伤害 for
/// the level at hand.
/// </summary>
public static partial class BattleViewConvertor
{
    private const string Broken = "【数据异常】", Unknown = "异常显示";

    /// <summary>
    /// What can't be known stays as it is written. Without a row for the caster there is no text.
    /// </summary>
    /// <param name="targetKey">Whom "t->rolekey" means.</param>
    /// <param name="logic">The journey that is under way.</param>
    /// <param name="stats">The caster's values as he fights, by their names. What isn't there is in his row.</param>
    public static string ConvertRuntimeVar(
        string casterKey, string? targetKey, int level, string? var, IRoleCustomParameters? logic = null, IReadOnlyDictionary<string, double>? stats = null) =>
        string.IsNullOrEmpty(var) || ConfigTable.Get<BattleRoleBean>(casterKey) is not { } row ? "" :
        Variable().Replace(var, match =>
        {
            var (role, name) = Names(match);
            var value = name == "rolekey" ? role is null ? casterKey : GetRoleKey(casterKey, targetKey, role) : OfRole(row, level, name, logic, stats);
            return string.IsNullOrEmpty(value) ? match.Value : value;
        });

    /// <inheritdoc cref="ConvertRuntimeVar"/>
    public static string ConvertRuntimeVarWithCalculate(
        string casterKey, string? targetKey, int level, string? var, IRoleCustomParameters? logic = null, IReadOnlyDictionary<string, double>? stats = null) =>
        CalculateFields(ConvertRuntimeVar(casterKey, targetKey, level, var, logic, stats));

    /// <summary>For texts of which nobody knows who uses them. Only plain variables are filled in, such as "[%default%]".</summary>
    public static string ConvertSkillRuntimeVar(int level, string? var)
    {
        if (string.IsNullOrEmpty(var))
            return "";
        var values = ExtractSkillRuntimeReplacedVariables(level, var);
        return Variable().Replace(var, match => match.Value is ['[', '%', .. var name, '%', ']'] && values.TryGetValue(name, out var value) ? value : match.Value);
    }

    public static string ConvertSkillRuntimeVarWithCalculate(int level, string? var) => CalculateFields(ConvertSkillRuntimeVar(level, var));

    /// <summary>The variables of such a text that have a value.</summary>
    public static Dictionary<string, string> ExtractSkillRuntimeReplacedVariables(int level, string var)
    {
        var values = new Dictionary<string, string>();
        foreach (Match match in Variable().Matches(var))
        {
            var name = Names(match).Name;
            if (OfSkill(level, name) is { Length: > 0 } value)
                values[name] = value;
        }
        return values;
    }

    /// <summary>Reckons what stands between "[&amp;" and "&amp;]".</summary>
    public static string CalculateFields(string srcStr) => BattleConvertor.CalculateFields(srcStr);

    /// <summary>Writes behind each number of a text what it is in the other one. Texts of different build are left alone.</summary>
    public static string CompareAndMarkDifference(string str1, string str2)
    {
        var (before, after) = (Number().Matches(str1), Number().Matches(str2));
        if (before.Count != after.Count || before.Count == 0)
            return str1;
        var text = new StringBuilder();
        var done = 0;
        for (var i = 0; i < before.Count; i++)
        {
            var end = before[i].Index + before[i].Length;
            text.Append(str1, done, end - done);
            done = end;
            if (before[i].Value != after[i].Value)
                text.Append("<color=#33ff33>[->").Append(after[i].Value).Append("]</color>");
        }
        return text.Append(str1, done, str1.Length - done).ToString();
    }

    public static string? GetRoleKey(string srcRoleKey, string? tagRoleKey, string? roleTag) => roleTag switch
    {
        "caster" or "c" => srcRoleKey,
        "target" or "t" => tagRoleKey,
        _ => null,
    };

    [GeneratedRegex(@"\[[$%](.+?)[$%]\]")]
    private static partial Regex Variable();

    [GeneratedRegex(@"-?\d+(\.\d+)?")]
    private static partial Regex Number();

    /// <summary>"t->rolekey" has a role before the arrow.</summary>
    private static (string? Role, string Name) Names(Match match)
    {
        var inner = match.Groups[1].Value;
        var arrow = inner.IndexOf("->", StringComparison.Ordinal);
        return arrow < 0 ? (null, inner) : (inner[..arrow], inner[(arrow + 2)..]);
    }

    private static string? OfRole(BattleRoleBean row, int level, string name, IRoleCustomParameters? logic, IReadOnlyDictionary<string, double>? stats)
    {
        return name switch
        {
            "default" => "1",
            "maxhp" or "dps" or "weight" => Attribute(name),
            _ when name.StartsWith("var:", StringComparison.Ordinal) => Attribute(name[4..]) ?? OwnVariable(row, level, name[4..], logic),
            _ => CustomVariable(level, name),
        };

        string? Attribute(string name) =>
            stats is not null && stats.TryGetValue(name, out var value) ? Text((float)value) : BattleViewConvertor.Attribute(row, level, name);
    }

    private static string? OfSkill(int level, string name) => name switch
    {
        "default" => "1",
        "maxhp" => $"{Unknown}maxhp",
        _ when name.StartsWith("var:", StringComparison.Ordinal) => Unknown + name[4..],
        _ => CustomVariable(level, name),
    };

    private static string? Attribute(BattleRoleBean row, int level, string name) => name switch
    {
        "maxhp" => Text(row.GetMaxHp(level)),
        "dps" => Text(row.GetDps(level)),
        "weight" => row.Weight ?? "",
        "atk_dmg_ratio" => Text(row.GetAtkDmgRatio()),
        "atk_dur" => row.AtkDur ?? "",
        "atk_block" => row.AtkBlock ?? "",
        "atk_combo" => row.AtkCombo ?? "",
        "atk_range" => row.AtkRange ?? "",
        "move_speed" => row.MoveSpeed ?? "",
        "dart_cd" => row.DartCD ?? "",
        "dart_count" => row.DartCount ?? "",
        "dart_speed" => row.DartSpeed ?? "",
        "dart_range" => row.DartRange ?? "",
        "spy_range" => row.SpyRange ?? "",
        "sub_cost" => row.SubCost ?? "",
        _ => null,
    };

    private static string OwnVariable(BattleRoleBean row, int level, string name, IRoleCustomParameters? logic)
    {
        if (row.DefineVars?.Find(variable => variable.Key == name) is not { } own)
            return "0";
        try
        {
            var value = Fill(own.Val ?? "", text => BattleConvertor.ConvertDataTemplateVar(row, level, text));
            return logic?.RoleCustomParameter.GetValueOrDefault(row.PK)?.Select(text => text.Split('#')).FirstOrDefault(change => change[0] == name) is { } grown
                ? Text(Parse(value) + Parse(grown[1]))
                : value;
        }
        catch (Exception e) when (e is FormatException or IndexOutOfRangeException or KeyNotFoundException or InvalidOperationException or ArgumentException)
        {
            return Broken;
        }
    }

    /// <summary>"custom_var:row#variable"; null for any other name.</summary>
    private static string? CustomVariable(int level, string name)
    {
        if (!name.StartsWith("custom_var:", StringComparison.Ordinal))
            return null;
        return name["custom_var:".Length..].Split('#') is [var key, var variable, ..]
            && ConfigTable.Get<BattleCustomDataBean>(key) is { } row && row.GetDefineVar(variable)?.Val is { } value
            ? Fill(value, text => BattleConvertor.ConvertDataTemplateVar(row, level, text))
            : Broken;
    }

    private static string Fill(string value, Func<string, string> template) => value.Contains('[') && value.Contains(']') ? template(value) : value;

    private static float Parse(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A journey that changes what roles are able to do.</summary>
public interface IRoleCustomParameters
{
    /// <summary>For a role's key, texts such as "shield_rate#0.5": by how much one of its variables grows.</summary>
    IReadOnlyDictionary<string, List<string>> RoleCustomParameter { get; }
}
