using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>A workbook that translators have to write.</summary>
public sealed class TransTaskLite
{
    /// <summary>The workbook to translate.</summary>
    public string Src { get; set; } = "";

    public string Dst { get; set; } = "";

    /// <summary>The columns with texts for people.</summary>
    public List<string> Attrs { get; set; } = [];

    public string PojoName { get; set; } = "";
}

/// <summary>
/// Translation by workbooks: beside "item/item.xlsx", translators write "item/Localization/en/item_hotfix.xlsx", whose rows
/// change those of the first.
/// </summary>
public static class TransTaskLiteUtils
{
    /// <summary>For each language, writes a bundle of the translated workbooks of each bundle: "some_en.xml" beside "some.xml".</summary>
    public static void GenValueBundleLanPatch(string indexSource, IEnumerable<string> bundles, IEnumerable<string> lans)
    {
        var index = ConvertPair.Load(indexSource).ToDictionary(static pair => pair.From!);
        string[] languages = [.. lans];
        foreach (var bundle in bundles)
        {
            string[] sheets = [.. WorkInclude.Load(bundle).Select(static include => include.File!).Where(file => index[file].NeedTrans)];
            foreach (var lan in languages)
                Write([.. sheets.Select(sheet => new WorkInclude { File = GetLanHotFix(sheet, lan) })], bundle.GetDir().Sub($"{bundle.NameWithoutExt()}_{lan}.xml"));
        }
    }

    /// <summary>Writes the translated workbooks into the index, too.</summary>
    /// <returns>What there is to translate, a language after the other.</returns>
    public static List<TransTaskLite> GenTranstask_Index(string regPath, string indexSource, IEnumerable<string> lans)
    {
        var index = ConvertPair.Load(indexSource);
        ConvertPair[] wanted = [.. index.Where(static pair => pair.NeedTrans)];
        List<TransTaskLite> tasks = [];
        foreach (var lan in lans)
        {
            foreach (var pair in wanted)
            {
                var definition = BeanDef.Load(regPath.Sub(pair.Reg!));
                var task = new TransTaskLite
                {
                    Src = pair.From!,
                    Dst = GetLanHotFix(pair.From!, lan),
                    Attrs = [.. definition.members.Where(static member => member.NeedTranslate).Select(static member => member.FromCol ?? "")],
                    PojoName = definition.Name ?? "",
                };
                tasks.Add(task);
                index.Add(new() { From = task.Dst, Reg = pair.Reg });
            }
        }
        index.ForEach(static pair => pair.NeedTrans = false);
        // Where capitals don't count, this is the one that other tools read; where they do, it has to be.
        var folder = indexSource.GetDir();
        Write(index, folder.GetTopFiles().Select(static file => file.FullName).FirstOrDefault(static file => file.ShortName().Equals("Index.xml", StringComparison.OrdinalIgnoreCase)) ?? folder.Sub("Index.xml"));
        return tasks;
    }

    /// <summary>Both of these, for one bundle.</summary>
    public static List<TransTaskLite> GenLanPatch(string regPath, string indexSource, string bundle, IEnumerable<string> lans)
    {
        string[] languages = [.. lans];
        GenValueBundleLanPatch(indexSource, [bundle], languages);
        return GenTranstask_Index(regPath, indexSource, languages);
    }

    /// <summary>Writes a bundle of all workbooks: "default.xml" beside the index.</summary>
    public static void GenDefaultValueBundle(string indexSourceFile) => XMLUtils.WriteListToXML<WorkInclude>(
        [.. ConvertPair.Load(indexSourceFile).Select(static pair => new WorkInclude { File = pair.From })], indexSourceFile.GetDir().Sub("default.xml"));

    private static string GetLanHotFix(string include, string lan)
    {
        include = include.Replace('\\', '/');
        var name = include.LastIndexOf('/') + 1;
        return $"{include[..name]}Localization/{lan}/{include[name..].AddSufToFileName("_hotfix")}";
    }

    private static void Write<T>(List<T> list, string file) => XMLUtils.WriteListToXML(list, file, RemoveNeedTrans);

    private static string RemoveNeedTrans(string xml) => xml.Replace("need_translate=\"false\" ", "", StringComparison.Ordinal);
}
