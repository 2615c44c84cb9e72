/*
 * Decides whether a condition written as text holds, and reckons the "[& &]" fields inside such
 * texts. For a cast, the runtime variables are filled in first, then the fields are calculated,
 * and only then is the text split at bars and ampersands, because a field may hold variables and
 * its own marks contain an ampersand. A comparison needs exactly one bracketed operator; a
 * malformed one throws a FormatException, which CheckConditionInner catches, logs and turns into
 * false.
 */
using System.Globalization;
using System.Text;

namespace K7.BattleSystem.Utility;

/// <summary>Turns what authors write into texts, roles and points of the running battle.</summary>
public static partial class BattleConvertor
{
    /// <summary>"[&amp;1+2*3&amp;]" becomes 7: at most two decimals, and 0 for what can't be reckoned.</summary>
    public static string CalculateFields(string srcStr)
    {
        var at = srcStr.IndexOf("[&", StringComparison.Ordinal);
        if (at < 0)
            return srcStr;
        var text = new StringBuilder(srcStr.Length);
        var done = 0;
        while (at >= 0)
        {
            // The search leaves room for at least one character of content, so "[&&]" isn't a
            // field by itself. An unclosed field ends the loop, and the rest is copied as it
            // stands.
            var end = at + 3 <= srcStr.Length ? srcStr.IndexOf("&]", at + 3, StringComparison.Ordinal) : -1;
            if (end < 0)
                break;
            text.Append(srcStr, done, at - done);
            text.Append(CultureInfo.InvariantCulture, $"{(float)(Evaluator.Eval(srcStr[(at + 2)..end]) ?? 0):0.##}");
            done = end + 2;
            at = srcStr.IndexOf("[&", done, StringComparison.Ordinal);
        }
        return text.Append(srcStr, done, srcStr.Length - done).ToString();
    }

    /// <summary>The condition of a cast, as things stand now.</summary>
    public static bool CheckCondition(BattleInstance battle, in BattleCastContext cast) =>
        string.IsNullOrEmpty(cast.Condition) || CheckConditionInner(CalculateFields(ConvertRuntimeVar(battle, cast, cast.Condition)));

    public static bool CheckCondition(string conditionStr) => CheckConditionInner(conditionStr);

    /// <summary>"1[&lt;]2&amp;a[=]a|[%true%]": any group between bars whose terms all hold. No condition holds, too.</summary>
    public static bool CheckConditionInner(string conditionStr)
    {
        if (conditionStr == "")
            return true;
        try
        {
            foreach (var group in conditionStr.AsSpan().Split('|'))
            {
                // Empty groups don't count, so "|" alone is false. Groups are tried from the left,
                // and the first that holds ends the search.
                if (conditionStr.AsSpan(group) is { IsEmpty: false } terms && AllHold(terms))
                    return true;
            }
            return false;
        }
        catch (FormatException e)
        {
            GConsole.WriteLineError("条件表达式组格式错误（" + e.Message + " ）：" + conditionStr);
            return false;
        }
    }

    private static bool AllHold(ReadOnlySpan<char> terms)
    {
        var hold = true;
        foreach (var term in terms.Split('&'))
        {
            switch (terms[term])
            {
                case "[%true%]" or "[%default%]" or { Length: < 3 }:
                    break;
                case "[%false%]":
                    // The loop goes on so that a malformed term after it still throws:
                    // "[%false%]&abc|[%true%]" is false as a whole, while in "1[>]2&abc|[%true%]"
                    // the failed comparison leaves the first group before abc is read, and the
                    // second group holds.
                    hold = false;
                    break;
                case var comparison:
                    if (!Holds(comparison))
                        return false;
                    break;
            }
        }
        return hold;
    }

    private static bool Holds(ReadOnlySpan<char> term)
    {
        var (at, length) = FindOperator(term);
        if (at < 0 || FindOperator(term[(at + length)..]).At >= 0)
            throw new FormatException($"“{term}”须有一个比较符");
        ReadOnlySpan<char> left = term[..at], right = term[(at + length)..], opr = term.Slice(at + 1, length - 2);
        if (BattleNumbers.TryFloat(left, out var a) && BattleNumbers.TryFloat(right, out var b))
        {
            // Equality has a margin relative to the larger number; the floor of a few
            // float.Epsilon lets 0 equal 0.
            return opr switch
            {
                "=" or "==" => MathF.Abs(b - a) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8),
                ">" => a > b,
                "<" => a < b,
                ">=" or "=>" => a >= b,
                "<=" or "=<" => a <= b,
                "<>" or "><" or "!=" => a != b,
                _ => false,
            };
        }
        var equal = left.SequenceEqual(right);
        return opr switch
        {
            "=" or "==" => equal,
            "<>" or "><" or "!=" => !equal,
            _ => false,
        };
    }

    /// <summary>One or two of ! &lt; = &gt; in square brackets.</summary>
    private static (int At, int Length) FindOperator(ReadOnlySpan<char> term)
    {
        for (var at = 0; at + 2 < term.Length; at++)
        {
            if (term[at] != '[' || !IsComparison(term[at + 1]))
                continue;
            if (term[at + 2] == ']')
                return (at, 3);
            if (at + 3 < term.Length && IsComparison(term[at + 2]) && term[at + 3] == ']')
                return (at, 4);
        }
        return (-1, 0);

        static bool IsComparison(char c) => c is '!' or '<' or '=' or '>';
    }
}
