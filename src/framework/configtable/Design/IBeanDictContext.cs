using KXFrameWork.ConfigTable;

namespace KXFrameWork.Interface.IOC;

/// <summary>Where the sources and results of a design project lie, and which results are wanted.</summary>
public interface IBeanDictContext : IXMLBDLoaderContext
{
    /// <summary>Rows within rows are found by their keys, too.</summary>
    bool EnableSubBeanIndex { get; }

    /// <summary>Writes all rows as text, too, for people.</summary>
    bool GenWholeXML { get; }

    bool GenCTV2 { get; }
    bool GenCTV3 { get; }

    /// <summary>V4 with repeated texts in a list of their own.</summary>
    bool GenCTV4 { get; }

    bool GenCTV4Full { get; }

    /// <summary>The place of a file for those who look into the tools.</summary>
    string InDebug(string file);

    /// <summary>The index: which workbook belongs to which reg file.</summary>
    string ConvertPairFile { get; }

    string ValueBundlePath { get; }

    /// <summary>All rows of the project.</summary>
    string ValuesFile { get; }

    /// <summary>The file that tells of which sources the values were made.</summary>
    string ValuesSummaryFile { get; }

    // Names that end in V2 are those of one bundle, with "{0}" for its tag.

    string ValuesFileV2 { get; }
    string ValuesSummaryFileV2 { get; }

    /// <summary>The values that the shipped files are made of.</summary>
    string ActiveValueFile { get; }

    string ActiveLanguage { get; }
    string ActiveValueFileV2 { get; }

    /// <summary>Where shipped files go.</summary>
    string ABFolder { get; }

    /// <summary>What their names begin with.</summary>
    string CEValuesPre { get; }

    string CEValues { get; }
    string CEValuesListVer { get; }
    string CEValuesListVerV3 { get; }
    string CEValuesListVerV4 { get; }
    string CEValuesListVerV4Full { get; }
    string CEValuesV2 { get; }
    string CEValuesV2ListVer { get; }

    KXCTCAbstract.CompressMode ActiveCompressMode { get; }

    /// <summary>Tells how the files were packed the last time.</summary>
    string LastCompressMode { get; }

    int MaxDegreeOfParallelism { get; }

    /// <summary>Ships the values as a dictionary, too.</summary>
    bool GenDictVersion { get; }

    bool GenExtraDictCEValueFile { get; }
    bool UseStringLibInV4 { get; set; }
}

/// <summary>The project that the editor works on.</summary>
public interface IBeanDictContextEditor : IBeanDictContext;

/// <summary>What reading XML files of rows needs.</summary>
public interface IXMLBDLoaderContext : IFreeNewSingleton
{
    CTContext TheCTContext { get; }
    string XmlPath { get; }

    /// <summary>Keeps what was read from each file, for the next time.</summary>
    string XMLObjPath { get; }

    bool UseXMLObj { get; }
}
