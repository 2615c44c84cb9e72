/*
 * Fixes the names under which content is packed, stored and looked up. The constants build on each
 * other: roots and short names are joined into full paths, so a changed root moves every path made
 * from it. Being const, they are copied into assemblies that use them, which must be rebuilt after
 * a change.
 */
namespace KXFrameWork.Common;

// Names of files and assets that tables, resources and patches share. Stored files and servers know them too.
public static partial class KXEngineEnv
{
    /// <summary>
    /// The closing slash matters: AppConfigProviderEngine uses this as a prefix, and without it a
    /// sibling folder such as RuntimeConfigOld would match too.
    /// </summary>
    public const string RuntimeConfigAssetsRoot = "KXFrameWork/RuntimeConfig/";
    public const string OSExtraKey = "KXFrameWork.Common.EngineALiCloudLogSourceAgent.OS.Extra";
    public const string AppVersionKey = "KXFrameWork.Common.EngineALiCloudLogSourceAgent.OS.AppVersion";
    /// <summary>
    /// Without extension, as is the next key but one line down; the authoring half adds ".txt" here
    /// and ".bytes" there.
    /// </summary>
    public const string CurrentBuildSysInfoKey = "KXFrameWork/lastbuildsysinfo";
    public const string BasaltStringsPBKey = "KXFrameWork/BasaltStringPB";

    /// <summary>
    /// No closing slash, so the paths below add their own.
    /// </summary>
    public const string StreamingAssetsKeyRoot = "Assets/StreamingAssets";
    public const string ResourceOutputKeyRoot = "Assets/BuildSource/NO_SVN_Corvan";
    public const string ResourceABIndexFile = ResourceOutputKeyRoot + "/resourceindex.bytes";
    public const string ResourceABIndexFileV2 = ResourceOutputKeyRoot + "/resourceindex_v2.bytes";
    public const string ResourceABIndexABName = "kxframework_resourceabindex.bundle";
    public const string ResourceABIndexABNameV2 = "kxframework_resourceabindex_v2.bundle";
    public const string ResourceABIndexABNameV3 = "kxframework_resourceabindex_v3.bytes";

    public const string ValuesFileShortName = "values.bytes";
    public const string ValuesFileListVerShortName = "listver_values.bytes";
    public const string ValuesFileListVerPatchShortName = "listver_values_patch.bytes";
    public const string CEValuesABName = "kxframework_cevalues.bytes";
    /// <summary>
    /// A format: "a" for {0} gives kxframework_cevalues_a.bytes. The filter below finds that name,
    /// but not CEValuesABName, which lacks the second underscore.
    /// </summary>
    public const string CEValuesV2ABName = "kxframework_cevalues_{0}.bytes";
    public const string CEValuesV2ABNameFilter = "kxframework_cevalues_*.bytes";
    public const string CEValuesABNameListVer = "listver_kxframework_cevalues.bytes";
    public const string CEValuesABNameListVerPatch = "listver_kxframework_cevalues_patch.bytes";
    public const string CEValuesABNameListVerV3 = "listintern_kxframework_cevalues.bytes";
    public const string CEValuesABNameListVerV4 = "listtrump_kxframework_cevalues.bytes";
    public const string CEValuesABNameListVerV4Full = "listtrumpfull_kxframework_cevalues.bytes";
    public const string CEValuesV2ABNameListVer = "listver_kxframework_cevalues_{0}.bytes";
    /// <summary>
    /// This pattern also matches CEValuesABNameListVerPatch, because "patch" fits the star.
    /// </summary>
    public const string CEValuesV2ABNameFilterListVer = "listver_kxframework_cevalues_*.bytes";
    public const string CELuaABName = "kxframework_lua.bytes";
    public const string CEFilterABName = "kxframework_filter.bytes";

    /// <summary>
    /// Becomes Assets/StreamingAssets/kxframework_cevalues.bytes.
    /// </summary>
    public const string CEValuesPath = StreamingAssetsKeyRoot + "/" + CEValuesABName;
    public const string CEValuesPathListVer = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVer;
    public const string CEValuesPathListVerV3 = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVerV3;
    public const string CEValuesPathListVerV4 = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVerV4;
    public const string CEValuesPathListVerV4Full = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVerV4Full;
    public const string CEValuesPathListVerPatch = StreamingAssetsKeyRoot + "/" + CEValuesABNameListVerPatch;
    /// <summary>
    /// The {0} survives the joining, so this path and the next must be formatted before use.
    /// </summary>
    public const string CEValuesV2Path = StreamingAssetsKeyRoot + "/" + CEValuesV2ABName;
    public const string CEValuesV2PathListVer = StreamingAssetsKeyRoot + "/" + CEValuesV2ABNameListVer;
    public const string CELuaPath = StreamingAssetsKeyRoot + "/" + CELuaABName;
    public const string CEFilterPath = StreamingAssetsKeyRoot + "/" + CEFilterABName;
}
