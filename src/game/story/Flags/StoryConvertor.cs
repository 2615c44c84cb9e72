/*
 * Fills variables into texts and decides conditions written as text. ConvertStoryVarStr finds the
 * variables and asks ValueOf for each, which reads a flag from FakeRuntimeData or draws a random
 * number. CheckCondition splits its text at "|" and "&" and lets Holds decide each piece.
 * Conditions don't look up flags, so variables in them have to be replaced beforehand.
 */
using System.Text.RegularExpressions;

namespace Scripts.GameMap;

/// <summary>Texts with variables, "HP [$flag:hp$]", and conditions, "3[>]2&amp;[%true%]|a[=]b".</summary>
public static partial class StoryConvertor
{
    /// <summary>Puts values in place of variables. One that has none stays as it is.</summary>
    /// <param name="cmdRoleKey">Nothing depends on it.</param>
    public static string ConvertStoryVarStr(FakeRuntimeData runtimeData, string? cmdRoleKey, string? var) =>
        Variable().Replace(var ?? "", match => ValueOf(runtimeData, match.Value[2..^2]) is { Length: > 0 } value ? value : match.Value);

    /// <summary>Whether one of the groups between "|" holds: all that it has between "&amp;". What makes no sense doesn't hold.</summary>
    public static bool CheckCondition(string? conditionStr)
    {
        if (string.IsNullOrEmpty(conditionStr))
            return true;
        try
        {
            // Both checks stop as soon as the result is known, so "1[=]1|abc" holds without a look
            // at "abc". In "abc|1[=]1" the exception comes first and ends the whole condition as
            // false.
            return conditionStr.Split('|').Any(static group => group.Length > 0 && Array.TrueForAll(group.Split('&'), Holds));
        }
        catch (FormatException e)
        {
            Console.WriteLine($"条件表达式组格式错误（{e.Message} ）：{conditionStr}");
            return false;
        }
    }

    private static string ValueOf(FakeRuntimeData data, string inner)
    {
        if (inner.Split(':') is not [var kind, var argument, ..])
            return "";
        // An unknown flag counts as "0" and is replaced; only the empty results here leave the
        // variable in the text.
        if (kind == "flag")
            return data.Flags.GetValueOrDefault(argument, "0");
        if (kind != "rnd" || argument.Split(',') is not [var from, var to, ..])
            return "";
        // Both bounds must be whole numbers. For "rnd:1,3" a draw of 0.185 gives 1 + 0.185 * 2 =
        // 1.37; rounding to 2 decimals can reach the upper bound.
        var (min, max) = (int.Parse(from, CultureInfo.InvariantCulture), int.Parse(to, CultureInfo.InvariantCulture));
        return Math.Round(min + Random.Shared.NextDouble() * (max - min), 2).ToString(CultureInfo.InvariantCulture);
    }

    private static bool Holds(string token)
    {
        // The shortest comparison, "[=]", has 3 characters. Anything shorter holds, even the empty
        // piece after a trailing "&".
        if (token is "[%true%]" or "[%default%]" || token.Length < 3)
            return true;
        if (token == "[%false%]")
            return false;
        // Exactly one sign is allowed in a piece; none or several raise the exception that
        // CheckCondition catches.
        if (Comparison().Matches(token) is not [var comparison])
            throw new FormatException(token);
        // "3[>]2" has its match at 1 with length 3, which gives "3", "2" and ">".
        var (left, right, sign) = (token[..comparison.Index], token[(comparison.Index + comparison.Length)..], comparison.Value[1..^1]);
        // Unless both sides are numbers they are compared as text, where only equal and unequal
        // can hold.
        if (!float.TryParse(left, CultureInfo.InvariantCulture, out var a) || !float.TryParse(right, CultureInfo.InvariantCulture, out var b))
        {
            return sign switch
            {
                "=" or "==" => left == right,
                "<>" or "><" or "!=" => left != right,
                _ => false,
            };
        }
        // The pattern also lets through pairs without a meaning, such as "=!", which don't hold.
        return sign switch
        {
            "=" or "==" => IsNear(a, b),
            "<>" or "><" or "!=" => !IsNear(a, b),
            ">" => a > b,
            "<" => a < b,
            ">=" or "=>" => a >= b,
            "<=" or "=<" => a <= b,
            _ => false,
        };
    }

    /// <summary>
    /// The tolerance grows with the numbers: at 1000 it is about 0.001, so 1000.0005 counts as
    /// equal. The tiny lower limit lets 0 equal 0, as the difference must be strictly smaller.
    /// </summary>
    private static bool IsNear(float a, float b) => MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    /// <summary>
    /// The lazy "+?" ends at the nearest closing mark, so two variables in a text are two matches.
    /// </summary>
    [GeneratedRegex(@"\[[$%].+?[$%]\]", RegexOptions.IgnoreCase)]
    private static partial Regex Variable();

    [GeneratedRegex(@"\[[!<=>]{1,2}\]", RegexOptions.IgnoreCase)]
    private static partial Regex Comparison();
}

/// <summary>What texts with variables of the story are filled from.</summary>
public sealed class FakeRuntimeData : KXSingleton<FakeRuntimeData>
{
    public List<HeroInstance> Roles { get; } = [];
    public Dictionary<string, string> Flags { get; } = [];
}
