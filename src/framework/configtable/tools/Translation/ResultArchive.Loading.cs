/*
 * Loads translators' CSV files into SharedDict and Dict. Both loaders take rows from ReadRows and
 * hand each entry to Add, which cleans it, checks its marks, and stores or refuses it. Refused and
 * conflicting entries go to the warning writer through Problems, while a file of the wrong shape
 * throws and so ends the constructor. A later entry replaces an earlier one, so the order in which
 * the constructor passes the files decides which translation counts.
 */
using MLib.Files;

namespace KXFrameWork.ConfigTable.Editor.Trans.Impl;

public sealed partial class ResultArchive
{
    /// <summary>
    /// The first row of a shared file has to equal this cell by cell, in this order, once blank
    /// cells at its end are cut.
    /// </summary>
    private static readonly string[] sharedHead = ["勿动第一行", "全局字典", "こんにちは", "안녕하세요", "轻舟一叶下扬州", "輕舟一葉下揚州"];

    private void LoadSharedFile(string file, StreamWriter writer)
    {
        using var rows = ReadRows(file).GetEnumerator();
        if (!rows.MoveNext())
        {
            // A file without rows is only noted, neither thrown for nor counted as a warning.
            writer.WriteLine("{0}里面没有数据。".f0(file));
            return;
        }
        if (!rows.Current.Cells.SequenceEqual(sharedHead))
            throw new InvalideCsvFileException("共享词库 [{0}] 第一行数据不对".f0(file));
        var problems = new Problems(writer, file);
        while (rows.MoveNext())
        {
            // The number of cells left after the cut decides the case. The heading is row 1, so
            // the first entry is reported as row 2.
            switch (rows.Current)
            {
                case (_, []):
                    break;
                case (var number, [_]):
                    throw new InvalideCsvFileException("{0}的第{1}行只有一个数据。".f(file, number));
                // A third cell is allowed but not read. It also keeps an empty second cell from
                // being cut: "a", "", "x" stores an empty translation, while "a", "" is a row with
                // one cell and throws.
                case (_, { Count: 2 or 3 } cells):
                    Add(SharedDict, cells[0], cells[1], null, problems);
                    break;
                case (var number, _):
                    throw new InvalideCsvFileException("{0}的第{1}行数据过多。".f(file, number));
            }
        }
        // Refused entries are problems too, so they count here as well as in ErrorEntryCount.
        WarnEntryCount += problems.Count;
    }

    /// <summary>
    /// The shape of a row tells what it is: one cell is a title, which holds for the rows below it
    /// until the next; two are a text without a translation; three are an entry. In both of the
    /// latter the first cell has to be blank.
    /// </summary>
    private void LoadFile(string file, StreamWriter writer)
    {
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
                    if (!IsTitleValid(title))
                        throw new InvalideCsvFileException("[{0}] 不是有效的翻译文件，Title : [{1}]".f(file, title));
                    break;
                // GenFile writes texts still to be translated as "", text. Nobody has filled in
                // the third column here, so the row is skipped.
                case [var first, _]:
                    if (first.Visible())
                        throw new InvalideCsvFileException("文件 [{0}] 格式有误：第{1}行的第一列非空: [{2}]。".f(file, number, first));
                    break;
                case [var first, var source, var translation]:
                    if (title is null)
                        throw new InvalideCsvFileException("文件 [{0}] 格式有误：memo之前有value [{1}].".f(file, source));
                    if (first.Visible())
                        throw new InvalideCsvFileException("文件 [{0}] 格式有误：词条第一列应该为空 [{1}]".f(file, first));
                    // The dictionary is made at a title's first entry, and the same title in a
                    // later file adds to it.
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
        // The check comes before the lookup, so a refused entry leaves an earlier translation of
        // the same text in place.
        if (!IsSpecialTextValid(source, translation))
        {
            ErrorEntryCount++;
            problems.Add(title, "\t\t★★★★控制字符错误：[{0}] >> [{1}]".f(source, translation));
            return;
        }
        // The same translation again is no problem; only a different one is reported, and then it
        // wins.
        if (dict.TryGetValue(source, out var old) && old != translation)
            problems.Add(title, (title is null ? "\t" : "\t\t") + "Duplicate：[{0}] >> [{1}] → [{2}]".f(source, old, translation));
        dict[source] = translation;
    }

    /// <summary>Rows by their numbers from 1, without the blank cells at their ends.</summary>
    private static IEnumerable<(int Number, List<string> Cells)> ReadRows(string file)
    {
        using var reader = new CsvFileReader(file);
        List<string> cells = [];
        // One list is filled again for each row, so a caller has to finish with the cells before
        // it moves on.
        for (var number = 1; reader.ReadRow(cells); number++)
        {
            Utils.RemoveEmptyEnds(cells);
            yield return (number, cells);
        }
    }

    /// <summary>
    /// Line breaks are made alike because the text is a key: "a\r\nb" and "a\nb" have to find the
    /// same entry.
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
        /// Null at first, so entries of shared files, which have no title, never cause a title
        /// line.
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
}
