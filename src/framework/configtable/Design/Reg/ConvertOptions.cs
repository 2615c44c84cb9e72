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
