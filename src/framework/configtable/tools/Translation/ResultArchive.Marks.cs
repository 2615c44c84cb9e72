/*
 * Decides whether a translation kept the marks of its source. Add calls IsSpecialTextValid for
 * each entry; it runs five patterns over both texts, and MatchCollectionEqual compares their
 * matches in order. One difference refuses the entry, while the words around the marks aren't
 * compared. SelfTest runs the check over pairs whose outcome is known.
 */
using System.Text.RegularExpressions;

namespace KXFrameWork.ConfigTable.Editor.Trans.Impl;

public sealed partial class ResultArchive
{
    /// <summary>
    /// Takes a percent sign into the mark only when it follows directly: "{0:F1}%" is one mark, but
    /// "{0:F1} %" yields "{0:F1}" and so differs.
    /// </summary>
    [GeneratedRegex("{.+?}%?")]
    private static partial Regex FormatTag { get; }

    /// <summary>
    /// Matches a backslash with an n as two written characters as well as a real line break. "\ n"
    /// is neither, so that translation has a mark too few.
    /// </summary>
    [GeneratedRegex(@"\\n|\n|#|\|")]
    private static partial Regex SplitTag { get; }

    [GeneratedRegex("<.+?>")]
    private static partial Regex HtmlTag { get; }

    /// <summary>
    /// Only capitals and underscores may stand between the signs, so "$MALE $" is no mark at all.
    /// </summary>
    [GeneratedRegex(@"\$[A-Z_]+\$")]
    private static partial Regex LabelTag { get; }

    /// <summary>
    /// Group 1 is the opening up to the colon, such as "[[yellow:". What follows is text to be
    /// translated, so only this group is compared.
    /// </summary>
    [GeneratedRegex(@"(\[\[[a-zA-Z]+:).+?\]\]")]
    private static partial Regex EngineColorTag { get; }

    /// <summary>Tries out which translations are refused.</summary>
    public static void SelfTest()
    {
        const string toPalace = "就这么办，现在就[[yellow:去大将军府]]吧！";
        foreach (var (valid, source, translation) in (ReadOnlySpan<(bool, string, string)>)
        [
            (true, "", ""),
            (true, "对指定玩家造成{0}点伤害，己方遗失手牌{1}张", "對指定玩家造成{0}點傷害，己方遺失手牌{1}張"),
            (true, "降低受到暴击概率{0:F1}%", "降低受到暴擊概率{0:F1}%"),
            (false, "降低受到暴击概率{0:F1}%", "降低受到暴擊概率{0 :F1}%"),
            (false, "降低受到暴击概率{0:F1}%", "降低受到暴擊概率{0:F1} %"),
            (false, "降低受到暴击概率{0:F1}%", "降低受到暴擊概率{0:F1}"),
            (true, "一\n二\n三", "\n一二\n三"),
            (false, "一\n二\n三", "一二\n三"),
            (true, @"一\n二", @"二 \n 一"),
            (false, @"一\n二", @"一\ n二"),
            (true, "一|二#三", "一 | 二 # 三"),
            (false, "一|二#三", "一二#三"),
            (false, "一|二#三", "一|二#三#"),
            (true, "<color=red>海岛冒险</color>模式", "<color=red>海島冒險</color>模式"),
            (false, "<color= red>海岛冒险</color>模式", "<color=red>海島冒險</color>模式"),
            (true, "目光直瞪$MALE$", "目光直瞪$MALE$"),
            (false, "目光直瞪$MALE$", "目光直瞪$MALE $"),
            (true, toPalace, "就這麽辦，現在就[[yellow:  去大將軍府]]吧！"),
            (false, toPalace, "就這麽辦，現在就[[ yellow:  去大將軍府]]吧！"),
            (false, toPalace, "就這麽辦，現在就[[red:  去大將軍府]]吧！"),
            (false, toPalace, "就這麽辦，現在就[[yellow:去大將軍府]]吧[[yellow:去大將軍府]]！"),
        ])
            KXUtils.Assert(IsSpecialTextValid(source, translation) == valid, "[{0}] >> [{1}]", source, translation);
        // The pattern has just the groups 0 and 1, so asking for 2 has to throw.
        KXUtils.ExceptException<Exception>("没有这个分组", static () => MatchCollectionEqual(EngineColorTag, toPalace, toPalace, 2));
    }

    /// <summary>The marks that programs look for have to be the same, and in the same order.</summary>
    private static bool IsSpecialTextValid(string t1, string t2) =>
        MatchCollectionEqual(FormatTag, t1, t2)
        && MatchCollectionEqual(SplitTag, t1, t2)
        && MatchCollectionEqual(HtmlTag, t1, t2)
        && MatchCollectionEqual(LabelTag, t1, t2)
        && MatchCollectionEqual(EngineColorTag, t1, t2, 1);

    /// <param name="groups">What has to be equal of each match; nothing for the whole.</param>
    private static bool MatchCollectionEqual(Regex rgx, string t1, string t2, params ReadOnlySpan<int> groups)
    {
        // A match gives an empty value for a group that its pattern lacks. Without this check both
        // sides would be equal and wrong marks would pass.
        foreach (var group in groups)
            Mini.ThrowIfFalse(rgx.GetGroupNumbers().Contains(group), "Merrow编程错误。");
        var (one, other) = (rgx.Matches(t1), rgx.Matches(t2));
        // Equal counts also let the loop below use one index for both: "一|二#三" has two marks,
        // "一二#三" only one.
        if (one.Count != other.Count)
            return false;
        // Group 0 is the whole match.
        ReadOnlySpan<int> compared = groups.IsEmpty ? [0] : groups;
        for (var i = 0; i < one.Count; i++)
            foreach (var group in compared)
                if (one[i].Groups[group].Value != other[i].Groups[group].Value)
                    return false;
        return true;
    }
}
