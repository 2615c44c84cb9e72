using System.Text.RegularExpressions;

namespace K7.BattleSystem.Utility;

public static partial class BattleConvertor
{
    /// <summary>Fills in the runtime variables: "[%hp%]", "[%target->hp%]", "[$buff_lv:晕眩$]".</summary>
    public static string ConvertRuntimeVar(
        BattleInstance battle, BattleRoleInstance? caster, BattleRoleInstance? target, IBattleCastSource? castSource, int level, string? condition)
    {
        if (string.IsNullOrEmpty(condition) || !condition.Contains('['))
            return condition ?? "";
        var scope = new RuntimeScope { Battle = battle, Caster = caster, Target = target, Source = castSource, Level = level };
        return ScriptText.Of(condition).Fill(ref scope);
    }

    public static string ConvertRuntimeVar(BattleInstance battle, in BattleCastContext cast, string? text) =>
        ConvertRuntimeVar(battle, cast.CastRole, cast.TargetRole, cast.CastSource, cast.CardLevel, text);

    /// <summary>Fills in what a table row says for a level: "[生命A]".</summary>
    public static string ConvertDataTemplateVar(BattleCustomDataBean row, int level, string srcStr) =>
        FillTemplate(srcStr, name => row.GetVal(name, level));

    public static string ConvertDataTemplateVar(BattleRoleBean row, int level, string srcStr) =>
        FillTemplate(srcStr, name => row.GetVal(name, level));

    /// <summary>The description of a thing found on a journey: it knows its level and nothing else.</summary>
    public static string RoguelikeCalculate(string? desc, int level) =>
        RuntimeVariable().Replace(desc ?? "", match => match.Value[2..^2] switch
        {
            "default" => "1",
            "level" => level.Text(),
            _ => match.Value,
        });

    public static string ConvertRoleStr(IEnumerable<string> roleKeys) => string.Join('|', roleKeys);

    public static string ConvertCardStr(IEnumerable<string> cardKeys) => string.Join('|', cardKeys);

    /// <summary>The length of the runtime variable that the text begins with, or 0.</summary>
    internal static int RuntimeVariableLength(ReadOnlySpan<char> text)
    {
        if (text.Length < 5 || text[0] != '[' || text[1] is not ('%' or '$'))
            return 0;
        for (var at = 3; at + 1 < text.Length; at++)
        {
            if (text[at + 1] == ']' && text[at] is '%' or '$')
                return at + 2;
        }
        return 0;
    }

    /// <summary>The length of the calculated field or variable that the text begins with, or 0. Fields may hold variables.</summary>
    internal static int VariableLength(ReadOnlySpan<char> text)
    {
        if (!text.StartsWith("[&") || text.Length < 5)
            return RuntimeVariableLength(text);
        var end = text[3..].IndexOf("&]");
        return end < 0 ? 0 : end + 5;
    }

    private static string FillTemplate(string text, Func<string, float> value) =>
        TemplateVariable().Replace(text, match => value(match.Groups[1].Value).Text());

    [GeneratedRegex(@"\[[\$%](.+?)[\$%]\]")]
    private static partial Regex RuntimeVariable();

    [GeneratedRegex(@"\[(.+?)\]")]
    private static partial Regex TemplateVariable();
}
