using KXFrameWork.ConfigTable;

namespace KXFrameWork.XLS2XML;

/// <summary>What whoever converts workbooks can choose.</summary>
public sealed class ConvertOptions
{
    /// <summary>Says nothing about columns that a workbook doesn't have.</summary>
    public bool NoExcelColWarn;

    /// <summary>Reports XML files that nothing produces any more, and keeps them.</summary>
    public bool KeepOrphanXML;

    /// <summary>Passes over workbooks that don't exist.</summary>
    public bool IgnoreNonExistFile;

    public Predicate<string>? SkipSheetFunc = static name => name.StartsWith('#');

    /// <summary>Builds XML files anew that somebody else changed.</summary>
    public bool UserModifiedAsExpired;

    /// <summary>Tells which files there was nothing to do for.</summary>
    public bool Verbose;

    /// <summary>Everything happens on the thread that asks.</summary>
    public bool NoThreadExtention;

    /// <summary>How many files at once: -1 as many as there are processors.</summary>
    public int MaxDegreeOfParallelism;

    /// <summary>Checks each cell for what the rows can take. Null leaves that to whoever loads the XML files.</summary>
    public BeanNodeMap? RowTypes;

    public bool SkipSheet(string sheetName) => SkipSheetFunc?.Invoke(sheetName) ?? false;
}

/// <summary>Converts a project whose reg files name their workbooks. Failures raise; without a logger it uses its own.</summary>
public interface IConvertorHelperV1
{
    /// <summary>Reads the folders "reg" and "excel", or those in "data", and writes to "_KXTemp/Scripts".</summary>
    void Do(IKXLogger? logger, string projectFolder, bool force, ConvertOptions? options);

    void Do(IKXLogger? logger, string projectFolder, string xmlPath, bool force, ConvertOptions? options);
    void Do(IKXLogger? logger, string regPath, string excelPath, string xmlPath, bool force, ConvertOptions? options);
}

/// <summary>Converts a project whose index file tells which reg file reads which workbook. Failures raise.</summary>
public interface IGenDataToolV2
{
    /// <param name="srcFolder">Has the workbooks in "excel", and the index in "valuebundle/INDEX.xml".</param>
    void Do(string regV2Path, string srcFolder, string xmlPath, bool force, bool ignoreNonExistXlsFile);
}
