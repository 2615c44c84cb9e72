/*
 * Loads translations from CSV files into SharedDict, which holds for every place, and Dict, which
 * is keyed by title. The constructor does all the loading: it reads shared files and then result
 * files, and passes each entry to Add, which refuses translations whose marks differ from the
 * source. Refused and changed entries are counted and written to the warn file, while a malformed
 * file throws and ends the loading. Afterwards GetDict serves the lookups of TextFactory, and
 * GenSumFile lists the texts of single places. Utils has helpers for rows and for finder
 * definitions.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using MLib.Files;

namespace KXFrameWork.ConfigTable.Editor.Trans.Impl;

/// <summary>
/// What translators have delivered: texts that mean the same everywhere, and those of single places. A place has a title,
/// which ends with the digest of its whole text; see <see cref="TextFactory"/>.
/// </summary>
public sealed partial class ResultArchive
{
    /// <summary>
    /// The first row of a shared file has to equal these cells exactly and in this order, without
    /// any trimming. As they hold several scripts, a file decoded with the wrong encoding fails
    /// here too.
    /// </summary>
    private static readonly string[] sharedHead = ["勿动第一行", "全局字典", "こんにちは", "안녕하세요", "轻舟一叶下扬州", "輕舟一葉下揚州"];

    /// <summary>Later files come before earlier ones.</summary>
    /// <param name="warnFile">Gets what is wrong in them, behind what it has.</param>
    public ResultArchive(IEnumerable<string> sharedFiles, IEnumerable<string> resultFiles, string warnFile)
    {
        // The block closes the writer before the counts are logged, so the file is complete when a
        // message points to it.
        using (var warnings = new StreamWriter(warnFile, append: true))
        {
            foreach (var file in Sorted(sharedFiles))
                LoadSharedFile(file, warnings);
            foreach (var file in Sorted(resultFiles))
                LoadFile(file, warnings);
        }
        if (ErrorEntryCount != 0)
            KXUtils.LogError("配置表语言包中存在错误，共 [{0}] 条。详细请看{1}。", ErrorEntryCount, warnFile);
        if (WarnEntryCount != 0)
            KXUtils.LogWarning("配置表语言包中存在重复的句子，共 [{0}] 条。详细请看{1}。", WarnEntryCount, warnFile);

        // The oldest file is loaded first, and Add overwrites: if an old file has A as 1 and a
        // newer one has A as 2, 2 stays.
        static List<string> Sorted(IEnumerable<string> files) => [.. files.OrderBy(static file => file.LastWriteTimeUTC())];
    }

    public Dictionary<string, string> SharedDict { get; } = [];

    /// <summary>By title.</summary>
    public OrderedDictionary<string, Dictionary<string, string>> Dict { get; } = [];

    /// <summary>Entries that lost a mark of their text, and so are not used.</summary>
    public int ErrorEntryCount { get; private set; }

    /// <summary>These, and entries with another translation than before.</summary>
    public int WarnEntryCount { get; private set; }

    /// <summary>The translations for one place; those for everywhere come first.</summary>
    public Mini.IReadOnlyEasyDict<string, string> GetDict(string title) =>
        new Mini.ReadOnlyMultiDict<string, string>(SharedDict, Dict.GetValueOrDefault(title));

    /// <summary>Lists the texts of single places, those of most places first: they may be worth an entry for everywhere.</summary>
    public void GenSumFile(string sumFile)
    {
        Dictionary<string, (string Translation, int Count)> texts = [];
        // A source met for the first time gets the default count 0, plus 1. When places translate
        // it differently, the last one visited supplies the translation.
        foreach (var (source, translation) in Dict.Values.SelectMany(static dict => dict))
            texts[source] = (translation, texts.GetValueOrDefault(source).Count + 1);
        // With A in three places and B in one, the total is 4, of which 2 are distinct and 2
        // repeated.
        var total = texts.Values.Sum(static text => text.Count);
        KXUtils.LogSuccess("总共{0}, 不重复{1}，重复{2}", total, texts.Count, total - texts.Count);
        using (var writer = new CsvFileWriter(sumFile.CreateDirForFile()))
            foreach (var (source, (translation, count)) in texts.OrderByDescending(static text => text.Value.Count).ThenBy(static text => text.Key.Length))
                writer.WriteRow([source, translation, count.ToString(CultureInfo.InvariantCulture)]);
        KXUtils.LogSuccess("{0}", sumFile);
    }

    private void LoadSharedFile(string file, StreamWriter writer)
    {
        // The enumerator is moved by hand because the first row is checked as a head and the
        // others are read as entries.
        using var rows = ReadRows(file).GetEnumerator();
        if (!rows.MoveNext())
        {
            writer.WriteLine("{0}里面没有数据。".f0(file));
            return;
        }
        if (!rows.Current.Cells.SequenceEqual(sharedHead))
            throw new InvalideCsvFileException("共享词库 [{0}] 第一行数据不对".f0(file));
        var problems = new Problems(writer, file);
        while (rows.MoveNext())
        {
            switch (rows.Current)
            {
                // A blank row has no cells left once its end is cut.
                case (_, []):
                    break;
                case (var number, [_]):
                    throw new InvalideCsvFileException("{0}的第{1}行只有一个数据。".f(file, number));
                // A third cell is allowed but not read.
                case (_, { Count: 2 or 3 } cells):
                    Add(SharedDict, cells[0], cells[1], null, problems);
                    break;
                case (var number, _):
                    throw new InvalideCsvFileException("{0}的第{1}行数据过多。".f(file, number));
            }
        }
        // Problems counts refused entries as well as changed ones: one refused and two changed add
        // 3 here, while ErrorEntryCount has grown by 1.
        WarnEntryCount += problems.Count;
    }

    private void LoadFile(string file, StreamWriter writer)
    {
        // Holds the latest title row; the entries below it belong to that place until the next
        // title. It starts anew with each file.
        string? title = null;
        var problems = new Problems(writer, file);
        foreach (var (number, cells) in ReadRows(file))
        {
            switch (cells)
            {
                case []:
                    break;
                case [var text]:
                    title = Clean(text);
                    // A title needs exactly 32 digits or capitals from A to F behind its last '#',
                    // the form that GenTransTaskTitle ends with; small letters are refused.
                    if (!IsTitleValid(title))
                        throw new InvalideCsvFileException("[{0}] 不是有效的翻译文件，Title : [{1}]".f(file, title));
                    break;
                // A blank first cell and a source, but no translation yet: the row is skipped, not
                // reported. A row with blank, A, blank arrives here, as its last cell has been
                // cut.
                case [var first, _]:
                    if (first.Visible())
                        throw new InvalideCsvFileException("文件 [{0}] 格式有误：第{1}行的第一列非空: [{2}]。".f(file, number, first));
                    break;
                case [var first, var source, var translation]:
                    if (title is null)
                        throw new InvalideCsvFileException("文件 [{0}] 格式有误：memo之前有value [{1}].".f(file, source));
                    if (first.Visible())
                        throw new InvalideCsvFileException("文件 [{0}] 格式有误：词条第一列应该为空 [{1}]".f(file, first));
                    // The dictionary of a place is made at its first entry, so a title without
                    // entries adds nothing to Dict. A title that comes again, even in another
                    // file, goes on filling the same one.
                    Add(Dict.TryGetValue(title, out var dict) ? dict : Dict[title] = [], source, translation, title, problems);
                    break;
                default:
                    throw new InvalideCsvFileException("[{0}] 不是有效的翻译文件，第[{1}]行存在过多数据。".f(file, number));
            }
        }
        WarnEntryCount += problems.Count;
    }

    private void Add(Dictionary<string, string> dict, string source, string translation, string? title, Problems problems)
    {
        (source, translation) = (Clean(source), Clean(translation));
        // This runs after cleaning and before storing, so a refused entry leaves an earlier
        // translation of the same source in place.
        if (!IsSpecialTextValid(source, translation))
        {
            ErrorEntryCount++;
            problems.Add(title, "\t\t★★★★控制字符错误：[{0}] >> [{1}]".f(source, translation));
            return;
        }
        // Repeating the same translation is no problem; only a different one is reported, and it
        // still replaces the old one below.
        if (dict.TryGetValue(source, out var old) && old != translation)
            problems.Add(title, (title is null ? "\t" : "\t\t") + "Duplicate：[{0}] >> [{1}] → [{2}]".f(source, old, translation));
        dict[source] = translation;
    }

    /// <summary>Rows by their numbers from 1, without the blank cells at their ends.</summary>
    private static IEnumerable<(int Number, List<string> Cells)> ReadRows(string file)
    {
        using var reader = new CsvFileReader(file);
        // One list serves all rows, so the cells of a row are valid only until the next one is
        // read. A caller who wants to keep them has to copy them.
        List<string> cells = [];
        for (var number = 1; reader.ReadRow(cells); number++)
        {
            Utils.RemoveEmptyEnds(cells);
            yield return (number, cells);
        }
    }

    /// <summary>
    /// Line breaks are unified so that the same text gives the same key, whichever way a file ends
    /// its lines.
    /// </summary>
    private static string Clean(string text) => text.Trim().Replace("\r\n", "\n", StringComparison.Ordinal);

    /// <summary>Whether it ends with a digest.</summary>
    private static bool IsTitleValid(string title) =>
        title.LastIndexOf('#') is >= 0 and var mark
        && title.AsSpan(mark + 1) is { Length: 32 } digest
        && !digest.ContainsAnyExcept("0123456789ABCDEF");

    /// <summary>Tells the file before its first problem, and the place when it is another than before.</summary>
    private sealed class Problems(StreamWriter writer, string file)
    {
        /// <summary>
        /// Starts as null, which is also the title of shared entries, so these get no line for a
        /// place.
        /// </summary>
        private string? lastTitle;

        public int Count { get; private set; }

        public void Add(string? title, string problem)
        {
            if (Count++ == 0)
                writer.WriteLine("文件[{0}]中存在错误或者重复。".f0(file));
            if (title != lastTitle)
                writer.WriteLine("\t" + title);
            lastTitle = title;
            writer.WriteLine(problem);
        }
    }

    /// <summary>
    /// The shortest run up to the next brace, with a percent sign right behind it: "{0:F1}%" and
    /// "{0:F1} %" therefore differ, the second giving only "{0:F1}".
    /// </summary>
    [GeneratedRegex("{.+?}%?")]
    private static partial Regex FormatTag { get; }

    /// <summary>
    /// The first alternative is a backslash followed by the letter n, the second a real line break.
    /// Only these separators are compared, so the words between them may change or move.
    /// </summary>
    [GeneratedRegex(@"\\n|\n|#|\|")]
    private static partial Regex SplitTag { get; }

    /// <summary>
    /// Opening and closing tags match one by one, and all within the brackets counts, even a space.
    /// </summary>
    [GeneratedRegex("<.+?>")]
    private static partial Regex HtmlTag { get; }

    /// <summary>
    /// Only capitals and underscores fit between the signs, so "$MALE $" is no label, and the
    /// counts differ.
    /// </summary>
    [GeneratedRegex(@"\$[A-Z_]+\$")]
    private static partial Regex LabelTag { get; }

    /// <summary>
    /// Group 1 is the opening, such as "[[yellow:". What follows up to the brackets is there to be
    /// translated, so IsSpecialTextValid compares group 1 alone.
    /// </summary>
    [GeneratedRegex(@"(\[\[[a-zA-Z]+:).+?\]\]")]
    private static partial Regex EngineColorTag { get; }

    /// <summary>Tries out which translations are refused.</summary>
    public static void SelfTest()
    {
        // The pairs go straight to IsSpecialTextValid, without Clean. Add would trim a line break
        // at the start of a text before comparing.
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
        // The pattern has only the groups 0 and 1, so asking for 2 has to throw, even with equal
        // texts.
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
        // A match answers an unknown group number with an empty group instead of an error, so
        // without this check any two matches would count as equal.
        foreach (var group in groups)
            Mini.ThrowIfFalse(rgx.GetGroupNumbers().Contains(group), "Merrow编程错误。");
        var (one, other) = (rgx.Matches(t1), rgx.Matches(t2));
        // Equal counts also make the index below valid for both. Two texts without any match are
        // equal.
        if (one.Count != other.Count)
            return false;
        // Group 0 is the whole match.
        ReadOnlySpan<int> compared = groups.IsEmpty ? [0] : groups;
        // Matches are compared pair by pair: "{0}" then "{1}" against "{1}" then "{0}" has equal
        // counts but fails at the first pair.
        for (var i = 0; i < one.Count; i++)
            foreach (var group in compared)
                if (one[i].Groups[group].Value != other[i].Groups[group].Value)
                    return false;
        return true;
    }
}

public static partial class Utils
{
    /// <summary>"Default|0,2" is the finder "Default" with the argument "|0,2".</summary>
    public static void ProcessTextFinderDefXML(string? xml, out string? finder, out string? arg)
    {
        (finder, arg) = (null, null);
        // Both stay null when the text is blank or doesn't start with a word character, and
        // MakeAttrOp then throws. A bare "Default" gives an empty argument, not null.
        if (xml.Visible() && FinderDefinition.Match(xml) is { Success: true } match)
            (finder, arg) = (match.Groups[1].Value, match.Groups[2].Value);
    }

    /// <summary>Trimmed, each once, without the blank ones.</summary>
    public static string[] UniformG(IEnumerable<string> texts) => [.. texts.Select(static text => text.Trim()).Where(static text => text != "").Distinct()];

    public static void RemoveEmptyEnds(List<string> row)
    {
        // Only the end is cut, as the columns have meaning: a blank first cell is what tells an
        // entry from a title.
        while (row is [.., var last] && last.InVisible())
            row.RemoveAt(row.Count - 1);
    }

    [GeneratedRegex(@"^([\w_]+)(.*)$", RegexOptions.IgnoreCase)]
    private static partial Regex FinderDefinition { get; }
}

/// <summary>A file of translations isn't written as such files are.</summary>
public sealed class InvalideCsvFileException(string message) : Exception(message);
