using System.Globalization;
using MLib.Files;

namespace KXFrameWork.ConfigTable.Editor.Trans.Impl;

/// <summary>
/// What translators have delivered: texts that mean the same everywhere, and those of single places. A place has a title,
/// which ends with the digest of its whole text; see <see cref="TextFactory"/>.
/// </summary>
public sealed partial class ResultArchive
{
    /// <summary>Later files come before earlier ones.</summary>
    /// <param name="warnFile">Gets what is wrong in them, behind what it has.</param>
    public ResultArchive(IEnumerable<string> sharedFiles, IEnumerable<string> resultFiles, string warnFile)
    {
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
        foreach (var (source, translation) in Dict.Values.SelectMany(static dict => dict))
            texts[source] = (translation, texts.GetValueOrDefault(source).Count + 1);
        var total = texts.Values.Sum(static text => text.Count);
        KXUtils.LogSuccess("总共{0}, 不重复{1}，重复{2}", total, texts.Count, total - texts.Count);
        using (var writer = new CsvFileWriter(sumFile.CreateDirForFile()))
            foreach (var (source, (translation, count)) in texts.OrderByDescending(static text => text.Value.Count).ThenBy(static text => text.Key.Length))
                writer.WriteRow([source, translation, count.ToString(CultureInfo.InvariantCulture)]);
        KXUtils.LogSuccess("{0}", sumFile);
    }
}
