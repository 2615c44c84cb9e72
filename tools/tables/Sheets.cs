/*
 * Turns workbooks into XML under the work folder and that into packed values, with one project
 * object holding the paths for all steps. Make checks the index first, generates the XML, looks
 * for duplicate keys in it, and only then builds the values. Each check throws, so later steps
 * don't run on bad input.
 */
using KXFrameWork.XLS2XML;
using MLib.Files;

namespace Tables;

/// <summary>Makes tables of workbooks, as far as they are new.</summary>
internal sealed class Sheets(CTContext tables, string design, string work, string output)
{
    private readonly SimpleBeanDictContext project = new(tables, design, work, output, "", nocreate: false);

    /// <summary>Says what there is now.</summary>
    public string Make(bool force)
    {
        if (!BeanDictFacadeTools.HasConfigTable(design))
            throw new FileNotFoundException($"[{design}] 里没有 valuebundle/INDEX.xml，或者 excel 里没有工作簿");
        CheckIndex();
        // A missing file gives a fixed early date instead of an exception, so a first run that
        // writes it counts as a change.
        var before = File.GetLastWriteTimeUtc(project.CEValuesListVer);
        // Static state of the generator, which has to be set before Do runs.
        GenDataToolV2.RowTypes = tables.TheBeanNodeMap;
        GenDataToolV2.I.Do(design.Sub("reg"), design, project.XmlPath, force, ignoreNonExistXlsFile: false);
        CheckKeys();
        project.ClearWasteValues();
        BeanDictFacadeTools.GenDataFromXML(project, force);
        return before == File.GetLastWriteTimeUtc(project.CEValuesListVer) ? "没有变化" : $"[{project.CEValuesListVer}] 已更新";
    }

    private void CheckIndex()
    {
        try
        {
            // Loaded only to see whether it can be read. The new exception names the file, and
            // Problems.Of shows its message alone, without repeating the inner one.
            _ = new ConvertPairDict(project.ConvertPairFile);
        }
        catch (Exception e)
        {
            throw new InvalidDataException($"{project.ConvertPairFile}：{e.Message}", e);
        }
    }

    /// <summary>Two workbooks with the same key would give one row.</summary>
    private void CheckKeys()
    {
        // When the packed values are still valid for these XML files, the search for duplicates is
        // skipped.
        if (FileSummary.PackedFileValid(new MainXMLBDLoader(project).XmlFiles, project.ValuesFile, project.ValuesSummaryFile))
            return;
        var checker = new DuplicateBeanChecker(tables);
        checker.Do(project.XmlPath);
        var workbooks = new ConvertPairDict(project.ConvertPairFile).Xml2XlsDict;
        // One line for each duplicate. The two workbooks are sorted, so the message doesn't depend
        // on which was read first.
        if (checker.Duplicates.Count > 0)
            throw new FormatException(string.Join('\n', checker.Duplicates.Select(one =>
                $"{one.Type.Name} 的键 [{one.Key}] 在 {string.Join(" 和 ", new[] { one.First, one.File }.Select(WorkbookOf).Order(StringComparer.Ordinal))} 里都有")));

        string WorkbookOf(string xml) => workbooks[xml.ShortName()];
    }
}
