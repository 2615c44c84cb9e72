using MLib.Files;

namespace KXFrameWork.XLS2XML.Analyze;

/// <summary>The conversion of one reg file: what everybody in it needs, and where they report to.</summary>
/// <param name="xlsPath">The folder of workbooks.</param>
/// <param name="warning">Gets a prefix that names the reg file, and the message.</param>
public sealed class Context
{
    private readonly Action<string, string>? warning;
    private readonly Action<string, string>? log;
    private readonly HashSet<string> missingColumns = [];

    public Context(
        ConvertOptions options, string regFile, string xlsPath, Action<string, string>? warning, Action<string, string>? log)
    {
        Options = options;
        RegFile = regFile;
        XlsPath = xlsPath;
        this.warning = warning;
        this.log = log;
        MemberTypeCache = new(regFile, message => Warning(message));
        TopBeanLoader = new(this);
        RefTopBeanLoader = new(this);
    }

    public ConvertOptions Options { get; }
    public string RegFile { get; }
    public string XlsPath { get; }
    public MemberDefCache MemberTypeCache { get; }
    public TopBeanLoader TopBeanLoader { get; }
    public RefTopBeanLoader RefTopBeanLoader { get; }

    public void Warning(string format, params object?[] args) => Tell(warning, format, args);
    public void Log(string format, params object?[] args) => Tell(log, format, args);

    public void LogVerbose(string format, params object?[] args)
    {
        if (Options.Verbose)
            Log(format, args);
    }

    /// <summary>Reports a column once, however many rows miss it.</summary>
    internal void WarnOfMissingColumn(SheetTable table, string column)
    {
        if (!Options.NoExcelColWarn && missingColumns.Add(column))
            Warning("Excel里面没有此列：[{0}] {1} 表[{2}]", column, table.Workbook, table.Sheet);
    }

    private void Tell(Action<string, string>? to, string format, object?[] args) =>
        to?.Invoke($"REG [{RegFile.ShortName()}] ", format.EatWithTID(args));
}

/// <summary>
/// What holds for a whole workbook. The rows of a hot-fix workbook are changes to others: a blank cell leaves a member as it
/// is, and one with the clear mark gives it back its usual value.
/// </summary>
public sealed class BeanContext(bool isHotFix, string xlsFile)
{
    public bool IsHotFix => isHotFix;

    /// <summary>An author can choose another one in cleartag.txt beside the workbook.</summary>
    public string ClearTag { get; } =
        xlsFile.GetDir().Sub("cleartag.txt").TryReadAllText() is { } text && text.Visible() ? text.Trim() : ConvertorG.ClearTag;

    public BeanContext(string xlsFile) : this(xlsFile.NameWithoutExt().EndsWithIgnoreCase("hotfix"), xlsFile) { }
}
