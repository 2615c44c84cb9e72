/*
 * Works out every path and switch of a design project from a few folders and a name prefix, so
 * that the tools agree on where things lie. Paths are put together anew at each call, and most
 * switches are read from the runtime options or can be overridden. Names for bundles keep a "{0}"
 * that the caller fills with a tag. The extension methods find the tags from the XML files in the
 * bundle folder, and use them to list shipped files and to delete those whose bundle is gone.
 */
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>The usual layout of a design project, below three folders: sources, work and results.</summary>
public class SimpleBeanDictContext : IBeanDictContext
{
    /// <summary>
    /// ClearWasteValues spells this text out in its search pattern, so both have to change
    /// together.
    /// </summary>
    private const string shipped = "kxframework_cevalues";

    public readonly string SrcFolder;
    public readonly string TempFolder;
    public readonly string DebugPath;
    public readonly string CachePath;

    /// <param name="ceValuesPre">What the names of shipped files begin with.</param>
    /// <param name="nocreate">Makes no folders.</param>
    public SimpleBeanDictContext(
        CTContext ctc, string srcFolder, string tempFolder, string abFolder, string ceValuesPre, bool nocreate)
    {
        (TheCTContext, SrcFolder, TempFolder, ABFolder, CEValuesPre) = (ctc, srcFolder, tempFolder, abFolder, ceValuesPre);
        DebugPath = tempFolder.Sub("Debug");
        CachePath = tempFolder.Sub("Cache/KXConfigTable/");
        // XmlPath, XMLObjPath and ValuesFile are built from TempFolder and CachePath, so this has
        // to come after those are set.
        if (!nocreate)
            foreach (var folder in (string[])[DebugPath, CachePath, ABFolder, XmlPath, XMLObjPath, ValuesFile.GetDir()])
                folder.CreateDir();
    }

    public CTContext TheCTContext { get; }
    public bool EnableSubBeanIndex { get; set; }

    public string XmlPath => TempFolder.Sub("Scripts");
    public string XMLObjPath => CachePath.Sub("xmlobj/");
    public virtual bool UseXMLObj => true;

    public bool GenWholeXML => KXRuntimeOptions.Has("CTGenWholeXML");
    /// <summary>
    /// V2 is made unless it is switched off by name; V3, V4 and V4Full are made only when they are
    /// switched on.
    /// </summary>
    public bool GenCTV2 => !KXRuntimeOptions.Has("GenCTV2_Disabled");
    public bool GenCTV3 => KXRuntimeOptions.Has("GenCTV3");
    public bool GenCTV4 => KXRuntimeOptions.Has("GenCTV4");
    public bool GenCTV4Full => KXRuntimeOptions.Has("GenCTV4Full");
    public virtual bool GenDictVersion => false;
    public virtual bool GenExtraDictCEValueFile => false;
    public virtual bool UseStringLibInV4 { get; set; }

    public virtual int MaxDegreeOfParallelism => 8;
    public virtual bool NoThreadExtention => true;

    public string ValueBundlePath => SrcFolder.Sub("valuebundle");
    public string ConvertPairFile => SrcFolder.Sub("valuebundle/INDEX.xml");

    public string ValuesFile => TempFolder.Sub("values/values.bytes");
    /// <summary>
    /// The "{0}" stays in the text until a caller formats it: the tag "shop" gives
    /// "values/values_shop.bytes".
    /// </summary>
    public string ValuesFileV2 => TempFolder.Sub("values/values_{0}.bytes");
    /// <summary>
    /// The same file as ValuesFile, so GenValueCEFileV1 ships what GenValueFileWithSummaryV1 wrote.
    /// </summary>
    public string ActiveValueFile => ValuesFile;
    public string ActiveValueFileV2 => ValuesFileV2;
    public string ValuesSummaryFile => CachePath.Sub("values_summary");
    public string ValuesSummaryFileV2 => CachePath.Sub("values_summary_{0}");
    public string ActiveLanguage => throw new NotImplementedException();

    public string ABFolder { get; }
    public string CEValuesPre { get; }
    public string CEValues => Shipped("", "");
    public string CEValuesListVer => Shipped("listver_", "");
    public string CEValuesListVerV3 => Shipped("listintern_", "");
    public string CEValuesListVerV4 => Shipped("listtrump_", "");
    public string CEValuesListVerV4Full => Shipped("listtrumpfull_", "");
    public string CEValuesV2 => Shipped("", "_{0}");
    public string CEValuesV2ListVer => Shipped("listver_", "_{0}");

    public KXCTCAbstract.CompressMode ActiveCompressMode => KXCTCAbstract.CompressMode.KX_DEFLATE_ZIP_EASYDES;
    public string LastCompressMode => CachePath.Sub("compressmode");

    public string InDebug(string file) => DebugPath.Sub(file);

    /// <summary>For hosts that allow some work only in their window.</summary>
    public virtual void ThrowIfNotInUI(string op) { }

    /// <summary>
    /// With the prefix "x_", Shipped("listver_", "_{0}") gives
    /// "listver_x_kxframework_cevalues_{0}.bytes" in ABFolder. The braces come in as part of an
    /// argument, so the interpolation leaves them for the caller to fill.
    /// </summary>
    private string Shipped(string version, string tag) => ABFolder.Sub($"{version}{CEValuesPre}{shipped}{tag}.bytes");
}

/// <summary>For those who only read XML files of rows.</summary>
public sealed class SimpleXMLBDLoaderContext(CTContext ctc, string xmlPath, string xmlObjPath) : IXMLBDLoaderContext
{
    public SimpleXMLBDLoaderContext(CTContext ctc) : this(ctc, "", "") { }

    public CTContext TheCTContext => ctc;
    public string XmlPath => xmlPath;
    public string XMLObjPath => xmlObjPath;
    public bool UseXMLObj => false;
    public bool NoThreadExtention => true;
}

/// <summary>Bundles are parts of the rows that are shipped in files of their own; each has a tag.</summary>
public static class BeanDictContextExtensions
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("BeanDict");

    /// <summary>
    /// INDEX.xml lies in the same folder but is no bundle, so names that begin with it are left
    /// out, in upper or lower case. INDEX.xml and shop.xml give the one tag "shop".
    /// </summary>
    public static List<string> ValueBundleTags(string valueBundlePath) =>
        [.. valueBundlePath.GetXMLFilesTopOnly().Select(static file => file.NameWithoutExt()).Where(static tag => !tag.StartsWithIgnoreCase("INDEX"))];

    public static List<string> ValueBundleTags(this IBeanDictContext context) => ValueBundleTags(context.ValueBundlePath);

    /// <summary>The names of all shipped files.</summary>
    public static string[] AllCEABNames(this IBeanDictContext context) => !context.ValueBundlePath.ExistsAsFolder()
        ? []
        :
        [
            .. context.ValueBundleTags().SelectMany(tag => (string[])[context.CEValuesV2.f(tag), context.CEValuesV2ListVer.f(tag)])
                .Append(context.CEValues).Append(context.CEValuesListVer).Select(static file => file.ShortName()),
        ];

    /// <summary>Deletes the files of bundles that are gone. A folder without an index is no project: nothing is deleted.</summary>
    public static void ClearWasteValues(this IBeanDictContext context)
    {
        if (!context.ConvertPairFile.ExistsAsFile())
            return;
        var tags = context.ValueBundleTags();
        // The underscore before the star in both patterns keeps the files of all rows, such as
        // values.bytes, from being taken for those of a bundle.
        Clear(context.ValuesFile, "values_*.bytes", context.ValuesFileV2);
        Clear(context.CEValues, context.CEValuesPre + "kxframework_cevalues_*.bytes", context.CEValuesV2);

        void Clear(string beside, string pattern, string ofTag)
        {
            // Names are compared with their exact case: with the tag "shop", values_shop.bytes
            // stays and values_old.bytes goes.
            var valid = tags.Select(tag => ofTag.f(tag).ShortName()).ToHashSet();
            DeleteWaste(beside.GetDir().GetTopFiles(pattern).Where(file => !valid.Contains(file.Name)));
        }
    }

    internal static void DeleteWaste(IEnumerable<FileInfo> files)
    {
        foreach (var file in files)
        {
            // Logged before the deletion, so that the log names the file even when deleting it
            // fails.
            logger.Warn("删除无效文件 [{0}]", file.FullName);
            file.Delete();
        }
    }
}
