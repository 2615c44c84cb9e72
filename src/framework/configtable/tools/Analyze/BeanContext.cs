using MLib.Files;

namespace KXFrameWork.XLS2XML.Analyze;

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
