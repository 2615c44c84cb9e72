/*
 * Turns XML files of rows into a values file, and that into packed lists for shipping. GenData
 * runs the whole way: workbooks to XML, XML to values, values to shipped files, each step leaving
 * out what is up to date. Whether something is up to date is told by file times: a values file
 * shares its time with its summary, and everything made of it is given the same time. So whoever
 * adds an output has to pass that time on, and to add the file to ValueFileNames, to DeleteAll and
 * to the validity check.
 */
using KXFrameWork.XLS2XML;
using KXProtoBuf;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Makes the files that are shipped: XML files of rows become a values file, and that becomes lists in the wanted versions.
/// There is a values file for all rows, and one for each bundle.
/// </summary>
public static class ValueBundleHelper
{
    /// <summary>Makes a values file, unless the XML files are those it was made of.</summary>
    /// <param name="minTag">Names the files for people in the debug folder.</param>
    /// <param name="fake">Leaves it without rows.</param>
    public static void GenValueFileWithSummary(
        IBeanDictContext context, string title, bool force, IXMLBDLoader loader, string minTag, string valueFile,
        string valueSummaryFile, bool fake)
    {
        // The same array serves the check and the new summary; GetSummary sorts it in place.
        var files = loader.XmlFiles;
        if (!force && FileSummary.PackedFileValid(files, valueFile, valueSummaryFile))
        {
            KXUtils.Log("★★★ XML没有更新，因此不需要更新 {0} ★★★★", valueFile.ShortName());
            return;
        }
        KXUtils.Log("★★★ 有XML更新，重新生成 {0} ★★★★", valueFile.ShortName());
        using var editor = BeanDictEditor.Create(context);
        KXProgressBar.Display(title, "加载XML", 0.3f);
        // With fake the empty editor is still saved and gets a summary, so the file without rows
        // counts as up to date until an XML file changes or force is given.
        if (!fake)
            using (KXUtils.ExeTimer("BeanDictEditor.Load"))
                editor.Load(loader, static (file, progress) => KXProgressBar.Display("加载XML", file, progress));
        editor.Save5Verbose(
            context, title, minTag, 0.6f, 0.8f, saveBin: true, saveSortedBin: false, saveHex: false, saveXML: context.GenWholeXML);
        // Save5Verbose has to write the binary first, under the same minTag, as this only copies
        // it to its place.
        BeanDictEditor.GetBinPath(context, minTag).CopyFileTo(valueFile);
        // Has to come last: it gives the values file the time of the summary, and PackedFileValid
        // wants both to be equal. Any later write to the values file would make it look out of
        // date.
        FileSummary.WriteSummary(files, valueFile, valueSummaryFile);
    }

    /// <summary>For all rows.</summary>
    public static void GenValueFileWithSummaryV1(IBeanDictContext context, bool force) => GenValueFileWithSummary(
        context, "", force, new MainXMLBDLoader(context), "2", context.ValuesFile, context.ValuesSummaryFile, fake: false);

    /// <summary>For a bundle.</summary>
    public static void GenValueFileWithSummaryV2(IBeanDictContext context, bool force, string tag) =>
        GenValueFileWithSummaryV2(context, "", force, tag);

    /// <inheritdoc cref="GenValueFileWithSummaryV2(IBeanDictContext, bool, string)"/>
    public static void GenValueFileWithSummaryV2(IBeanDictContext context, string title, bool force, string tag) =>
        GenValueFileWithSummary(
            context, title, force, new PartialXMLBDLoader(context, tag), "2_" + tag, context.ValuesFileV2.f(tag),
            context.ValuesSummaryFileV2.f(tag), fake: false);

    public static void GenValueCEFileV1(IBeanDictContext context) =>
        GenValueCEFile(context, "", context.ActiveValueFile, context.CEValues);

    public static void GenValueCEFileV2(IBeanDictContext context, string tag) =>
        GenValueCEFile(context, "", context.ActiveValueFileV2.f(tag), context.CEValuesV2.f(tag));

    /// <summary>Makes all that the context wants of a values file. Each file gets its time.</summary>
    public static void GenValueCEFile(IBeanDictContext context, string title, string valueFile, string ceValueFile)
    {
        var names = new ValueFileNames(valueFile, ceValueFile);
        // Clears the old results before anything is made, so that a run that fails midway leaves
        // gaps, which CheckValueCEFilesValid_RemoveUnused reports, instead of a mix of old and new
        // files.
        names.DeleteAll();
        KXUtils.Log("★★★ [{0}] 有更新，重新生成目标 ★★★★", valueFile);
        Tell("压缩加密 {0}".f(valueFile.ShortName()));
        if (context.ActiveCompressMode != KXCTCAbstract.CompressMode.KX_DEFLATE_ZIP_EASYDES)
            throw new NotImplementedException($"没有实现该种压缩方式：[{context.ActiveCompressMode}]");

        var tools = context.TheCTContext.PBTools;
        var encoding = ValueBundleHelperConfig.DefaultSerEC;
        Tell("正在升级配置表数到V2版本");
        // This list is written even when V2 isn't wanted, because V3, V4 and V4Full are all made
        // from it and checked against it.
        tools.SerializeBeanList(LoadList(context, valueFile), names.lv_ValueFile, encoding);
        // The first link in a chain of times: from the values file to this list, from there to
        // each upgraded list, and from each list to its packed file.
        names.lv_ValueFile.SetLastWriteTimeAs(valueFile);
        if (context.GenCTV2)
            Pack("V2", names.lv_ValueFile, names.lv_CEValue);
        if (context.GenCTV3)
            Upgrade("V3", names.lv_ValueFileV3, names.lv_CEValueV3, "MW编程错误：V3版本数据和原始不一致", tools.CheckBeanListV3,
                file => tools.UpgradeBeanListToV3(names.lv_ValueFile, file, names.strLibV3, encoding, noHeadDevOnly: false));
        if (context.GenCTV4)
            Upgrade("V4", names.lv_ValueFileV4, names.lv_CEValueV4, "MW编程错误：V4版本数据和原始不一致", tools.CheckBeanListV4,
                file => tools.UpgradeBeanListToV4(names.lv_ValueFile, file, useStrLib: true, encoding, names.strLibV4));
        // Differs from V4 in keeping no list of repeated texts, so there is no text file to write
        // and null is passed. The same check serves both.
        if (context.GenCTV4Full)
            Upgrade("V4Full", names.lv_ValueFileV4Full, names.lv_CEValueV4Full, "MW编程错误：V4版本数据和原始不一致", tools.CheckBeanListV4,
                file => tools.UpgradeBeanListToV4(names.lv_ValueFile, file, useStrLib: false, encoding, null));
        // These packed copies go beside the values file and not to the folder of shipped files.
        if (context.GenExtraDictCEValueFile)
        {
            Tell("正在压缩额外配置表");
            KXPackToolEx.DeflateZip_EasyDesSameLWT(valueFile, names.extra_CEValueFile);
            KXPackToolEx.DeflateZip_EasyDesSameLWT(names.lv_ValueFile, names.extra_LVCEValue);
        }
        // Here the values file itself is packed, as a dictionary of rows, and not the list made
        // from it.
        if (context.GenDictVersion)
        {
            Tell("正在压缩配置表原始版本");
            KXPackToolEx.DeflateZip_EasyDesSameLWT(valueFile, ceValueFile);
        }
        // Written after all the packing, so that a run that failed earlier doesn't record its
        // mode.
        DirectProtoBufTools.Serialize(KXCTCAbstract.CompressMode.KX_DEFLATE_ZIP_EASYDES, context.LastCompressMode, false);

        void Tell(string text) => KXProgressBar.Display(title, text, 0.8f);

        void Pack(string version, string file, string shipped)
        {
            Tell("正在压缩配置表" + version);
            KXPackToolEx.DeflateZip_EasyDesSameLWT(file, shipped);
        }

        // The order matters: the upgraded list is compared with the V2 list before it is packed,
        // so a version with other content raises and never gets to the shipped files.
        void Upgrade(string version, string file, string shipped, string failed, Func<string, string, bool> check, Action<string> upgrade)
        {
            Tell($"正在升级配置表数到{version}版本");
            upgrade(file);
            file.SetLastWriteTimeAs(names.lv_ValueFile);
            Tell($"正在复查配置表{version}版本");
            Mini.ThrowIfFalse(check(names.lv_ValueFile, file), failed);
            Pack(version, file, shipped);
        }
    }

    /// <summary>Whether all files are there that the context wants, of these values. Deletes those that it doesn't want any more.</summary>
    public static bool CheckValueCEFilesValid_RemoveUnused(IBeanDictContext context, string valueFile, string ceValueFile)
    {
        var names = new ValueFileNames(valueFile, ceValueFile);
        // For a missing file .NET gives a fixed early date instead of raising. The results then
        // don't match it, and the answer is false.
        var time = File.GetLastWriteTimeUtc(valueFile);
        // Stops at the first version that isn't valid, so unwanted files of later versions may
        // stay for now. DeleteAll takes most of them when GenValueCEFile runs; ceValueFile isn't
        // among those, but it is looked at first.
        return Valid(context.GenDictVersion, ceValueFile)
            && Valid(true, names.lv_ValueFile)
            && Valid(context.GenCTV2, names.lv_CEValue)
            && Valid(context.GenCTV3, names.lv_ValueFileV3, names.lv_CEValueV3)
            && Valid(context.GenCTV4, names.lv_CEValueV4, names.lv_ValueFileV4)
            && Valid(context.GenCTV4Full, names.lv_CEValueV4Full, names.lv_ValueFileV4Full)
            && Valid(context.GenExtraDictCEValueFile, names.extra_CEValueFile, names.extra_LVCEValue);

        bool Valid(bool wanted, params string[] files)
        {
            // Each wanted file has to exist and have exactly the time of the values file. Unwanted
            // ones are deleted and can't make the answer false.
            if (wanted)
                return !files.Any(file => NotLWT(file, time));
            foreach (var file in files)
                file.Delete();
            return true;
        }
    }

    /// <summary>
    /// A newer file counts as different, just as an older one does, because results are given the
    /// time of their source.
    /// </summary>
    public static bool NotLWT(string file, DateTime dt) => !file.ExistsAsFile() || file.LastWriteTimeUTC() != dt;

    /// <summary>From workbooks to shipped files, for one project whose reg files name their workbooks.</summary>
    public static void GenData(GenDataFolderPathArgs args, CTProtoBufTools pbTools, IBeanDictContext ctx, bool force)
    {
        // The mark is read before any work. When the row types changed, cached rows are of no use
        // even if their XML files are the same, so the cache is emptied and every step is forced.
        var model = new RowModelMark(args.CachePath, pbTools);
        if (model.Changed)
        {
            DefaultLogger.Xls2XML.Success("行类型的定义有变化，全部重新生成。");
            ctx.XMLObjPath.ClearDirectoryFilesOnly();
            force = true;
        }
        // Needs a converter to be registered in Solo. Null for the logger makes it use its own.
        Solo<IConvertorHelperV1>.One!.Do(null, args.RegPath, args.XlsPath, args.XmlPath, force, null);
        DefaultLogger.Xls2XML.Success("开始将XML转换为Values文件。");
        GenValueFileWithSummaryV1(ctx, force);
        // Equal times count as up to date, because packing hands on the time of the values file.
        // Values of 10:00 with a list of 10:00 are left alone; values made anew at 10:05 are
        // packed again. Force needs no mention here, as it has already given the values file a new
        // time. The paths in args have to be those of ctx, since GenValueCEFileV1 takes its own
        // from there.
        if (args.CEValuesListVer.ExistsAsFile() && args.ActiveValueFile.LastWriteTimeUTC() <= args.CEValuesListVer.LastWriteTimeUTC())
        {
            DefaultLogger.Xls2XML.Info("★★★ {0} 没有更新，因此不需要更新cevalues ★★★★", args.ActiveValueFile);
        }
        else
        {
            DefaultLogger.Xls2XML.Success("开始将Values转换为CEValues文件。");
            GenValueCEFileV1(ctx);
        }
        // Without force the row types were unchanged, so the stored mark is right already. It is
        // saved at the very end, so that after a failed run the change is noticed again.
        if (force)
            model.Save();
    }

    private static List<BaseBean> LoadList(IBeanDictContext context, string valueFile)
    {
        var values = context.TheCTContext.PBTools.DeserializeBeanDict(valueFile, null);
        if (!ValueBundleHelperConfig.EnableKeySort)
        {
            KXUtils.Log("禁用配置表排序");
            // Rows come in the order in which the dictionaries give them.
            return [.. values.Values.SelectMany(static rows => rows.Values)];
        }
        KXUtils.LogWarning("启用配置表排序");
        // Has to be set before StringComparer.CurrentCulture is read below, so that the order of
        // types doesn't depend on the machine. The list is filled completely before this is
        // disposed.
        using var _ = CNCultureSet.Create();
        return
        [
            .. values.OrderBy(static type => type.Key, StringComparer.CurrentCulture)
                .SelectMany(static type => type.Value.Values.Order(Comparer<BaseBean>.Create(BaseBean.Compair))),
        ];
    }

    /// <summary>The files that are made of a values file: beside it as lists, and packed where shipped files go.</summary>
    public sealed class ValueFileNames(string valueFile, string ceValueFile)
    {
        /// <summary>
        /// For "w/values.bytes" the lists are "w/listver_values.bytes" and so on, and the texts of
        /// V3 go to "w/listintern_values_strlib.txt". The prefixes for shipped files have to match
        /// those in the paths of the context.
        /// </summary>
        public readonly string lv_ValueFile = Beside(valueFile, "listver_");
        public readonly string lv_ValueFileV3 = Beside(valueFile, "listintern_");
        public readonly string strLibV3 = TextsOf(valueFile, "listintern_");
        public readonly string lv_ValueFileV4 = Beside(valueFile, "listtrump_");
        public readonly string lv_ValueFileV4Full = Beside(valueFile, "listtrumpfull_");
        public readonly string strLibV4 = TextsOf(valueFile, "listtrump_");
        public readonly string lv_CEValue = Beside(ceValueFile, "listver_");
        public readonly string lv_CEValueV3 = Beside(ceValueFile, "listintern_");
        public readonly string lv_CEValueV4 = Beside(ceValueFile, "listtrump_");
        public readonly string lv_CEValueV4Full = Beside(ceValueFile, "listtrumpfull_");
        /// <summary>
        /// Has the name of the shipped file but the folder of the values file.
        /// </summary>
        public readonly string extra_CEValueFile = valueFile.GetDir().Sub(ceValueFile.ShortName());
        public readonly string extra_LVCEValue = valueFile.GetDir().Sub("listver_" + ceValueFile.ShortName());

        /// <summary>
        /// Leaves the values file, which is the source, and ceValueFile, which is only written for
        /// the dictionary version.
        /// </summary>
        public void DeleteAll()
        {
            foreach (var file in (string[])
                [lv_ValueFile, lv_ValueFileV3, strLibV3, lv_ValueFileV4, lv_ValueFileV4Full, strLibV4,
                    lv_CEValue, lv_CEValueV3, lv_CEValueV4, lv_CEValueV4Full, extra_CEValueFile, extra_LVCEValue])
                file.Delete();
        }

        private static string Beside(string file, string version) => file.GetDir().Sub(version + file.ShortName());

        /// <summary>Lists the texts that repeat, for people.</summary>
        private static string TextsOf(string file, string version) => file.GetDir().Sub($"{version}{file.NameWithoutExt()}_strlib.txt");
    }
}

/// <summary>The places that <see cref="ValueBundleHelper.GenData"/> works with.</summary>
/// <param name="CEValuesListVer">The shipped file.</param>
/// <param name="ActiveValueFile">What it is made of.</param>
public sealed record GenDataFolderPathArgs(
    string CachePath, string RegPath, string XlsPath, string XmlPath, string CEValuesListVer, string ActiveValueFile);

/// <summary>
/// Settings for the whole process, read by GenValueCEFile while it runs. Files are checked by their
/// times alone, so a change here only shows in those made afterwards.
/// </summary>
public static class ValueBundleHelperConfig
{
    /// <summary>Ships rows in the order of their types and keys, instead of that of their sources.</summary>
    public static bool EnableKeySort { get; set; }

    /// <summary>How shipped lists hold their texts.</summary>
    public static EncodingType DefaultSerEC { get; set; } = EncodingType.RAW;
}

public static class ValueLoadHelper
{
    /// <summary>
    /// Gives the bytes as they are in the file, still packed. GenValueCEFile writes this file when
    /// GenDictVersion is on.
    /// </summary>
    public static byte[] LoadConfigTableData(IBeanDictContext context) => context.CEValues.ReadAllBytes();
    public static byte[] LoadConfigTableDataV2(IBeanDictContext context, string tag) => context.CEValuesV2.f(tag).ReadAllBytes();

    /// <summary>Loads all rows of a bundle from XML, in place of those that are there.</summary>
    public static void ResourceManagerLoadDesignModeDelegateV2(
        IBeanDictContext context, string tag, Dictionary<Type, Dictionary<string, BaseBean>> beanDict)
    {
        // The caller's own dictionary is emptied and filled again, not replaced, so whoever else
        // holds it sees the new rows.
        beanDict.Clear();
        PartialXMLBDUpdater.Get(context, tag).Reset().UpdateChanged(beanDict, null);
    }
}

public abstract class KXCTCAbstract
{
    /// <summary>How tables are packed. Only <see cref="KX_DEFLATE_ZIP_EASYDES"/> is still written.</summary>
    public enum CompressMode
    {
        /// <summary>
        /// Keep the numbers as they are: GenValueCEFile stores one of these values in the file
        /// LastCompressMode.
        /// </summary>
        LZMA_TDES_RAW = 0,
        KX_DEFLATE_ZIP_EASYDES = 1,
        KX_LZMA_EASYDES = 2,
    }
}
