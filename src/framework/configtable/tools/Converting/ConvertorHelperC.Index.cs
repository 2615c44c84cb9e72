/*
 * Works with the index file, which pairs each reg file with its workbook so that the reg files
 * needn't name it. LoadPairs gives a conversion its pairs, or null if no index is set or found,
 * and then the reg files are to name their workbooks themselves. CheckIndexV2File stops with an
 * error at the first bad pair. UpgradeFromRegV1ToV2 makes an index, and reg files without workbook
 * names, from reg files that have them.
 */
using System.Text.RegularExpressions;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

public sealed partial class ConvertorHelperC
{
    /// <summary>Whether all is there that the index file names.</summary>
    public void CheckIndexV2File(IKXLogger? logger)
    {
        if (!V2IndexFile.ExistsAsFile())
            throw new FileNotFoundException($"文件不存在，[{V2IndexFile}]");
        foreach (var pair in ConvertPair.Load(V2IndexFile))
        {
            if (pair.Reg.InVisible() || pair.From.InVisible())
                throw new FormatException($"XML内容解析不全：ComparePair[{pair}]");
            if (!RegPath.Sub(pair.Reg).ExistsAsFile())
                throw new FileNotFoundException($"[{V2IndexFile}]中定义的 [{pair.Reg}]不存在");
            // With IgnoreNonExistFile a missing workbook passes here, and LoadPairs drops its pair
            // with a warning. A missing reg file is an error either way.
            if (!Options.IgnoreNonExistFile && !XlsPath.Sub(pair.From).ExistsAsFile())
                throw new FileNotFoundException($"[{V2IndexFile}]中定义的 [{pair.From}]不存在");
        }
        logger?.Debug("[{0}] OK", V2IndexFile);
    }

    /// <summary>
    /// The dictionary isn't kept: only an exception from its constructor tells the caller anything.
    /// </summary>
    public static void CheckConvertPairs(IEnumerable<ConvertPair> pairs) => _ = new ConvertPairDict(pairs, "NA");

    /// <summary>For reg files that name their workbooks: writes the index that says so instead, and the reg files without the names.</summary>
    /// <param name="includeFile">Gets the list of workbooks, if it isn't blank.</param>
    public static void UpgradeFromRegV1ToV2(string regPath, string regV2Path, string indexFile, string? includeFile)
    {
        List<ConvertPair> pairs =
        [
            .. regPath.GetTopFiles().Select(static file => new ConvertPair
            {
                Reg = file.Name,
                From = BeanDef.Load(file.FullName).From?.Replace('\\', '/'),
            }),
        ];
        XMLUtils.WriteListToXML(pairs, indexFile);
        if (includeFile.Visible())
            XMLUtils.WriteListToXML(pairs.ConvertAll(static pair => new WorkInclude { File = pair.From }), includeFile);
        // Has to come after the pairs are read: if both folders are the same, it removes the very
        // names that the index is made from.
        GenV2RegFile(regPath, regV2Path);
    }

    public static void GenV2RegFile(string regpath, string regV2Path)
    {
        foreach (var file in regpath.GetXMLFilesTopOnly())
        {
            // Works on the text and not on parsed XML, so layout and comments stay. Only the first
            // match goes, with the blank before it: bean from="a.xlsx" to="b.xml" becomes bean
            // to="b.xml".
            NamedWorkbook.Replace(file.ReadAllText(), "", count: 1).SaveToFile(regV2Path.Sub(file.ShortName()));
            Mini.Success(file.ShortName());
        }
    }

    [GeneratedRegex("\\sfrom=\"[^\"]*\"")]
    private static partial Regex NamedWorkbook { get; }

    private List<ConvertPair>? LoadPairs()
    {
        if (V2IndexFile is null)
        {
            log("V2版本的索引文件没有设置，因此会使用reg来生成XML文件。regV2目录如果存在会被忽略。");
            return null;
        }
        if (!V2IndexFile.ExistsAsFile())
        {
            log($"V2版本的索引文件 [{V2IndexFile}] 不存在，因此会使用reg来生成XML文件。regV2目录如果存在会被忽略。");
            return null;
        }
        log("V2版本的索引文件存在，因此会使用regV2来生成XML文件。reg目录如果存在会被忽略。");
        var pairs = ConvertPair.Load(V2IndexFile);
        if (!Options.IgnoreNonExistFile)
            return pairs;
        // Collected first, so that a single warning can list all missing workbooks; the pairs that
        // remain keep the order of the index.
        var missing = pairs.Where(pair => !XlsPath.Sub(pair.From ?? "").ExistsAsFile()).ToHashSet();
        if (missing.Count > 0)
            logWarning($"有{missing.Count}个文件不存在，忽略。\r\n{missing.Select(static pair => pair.From).JoinByCRLF()}");
        return [.. pairs.Where(pair => !missing.Contains(pair))];
    }
}
