using System.Globalization;
using System.Text;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Tells whether a file that is made of many others is up to date. A summary beside it lists them with their times and
/// sizes, and has the time of the file itself.
/// </summary>
public static class FileSummary
{
    /// <param name="files">Is sorted.</param>
    public static string GetSummary(string[] files)
    {
        Array.Sort(files, StringComparer.Ordinal);
        var summary = new StringBuilder();
        foreach (var file in files)
            if (file.ExistsAsFile())
                summary.AppendLine(file)
                    .AppendLine(file.LastWriteTimeUTC().Ticks.ToString(CultureInfo.InvariantCulture))
                    .AppendLine(file.FileSize().ToString(CultureInfo.InvariantCulture));
        return summary.ToString();
    }

    /// <summary>What can't be read counts as changed.</summary>
    public static bool UnChanged(string[] files, string sumFile) =>
        Mini.DefaultOnException(false, () => GetSummary(files) == sumFile.ReadAllText());

    public static bool PackedFileValid(string[] files, string packFile, string sumFile) =>
        packFile.ExistsAsFile() && packFile.SameLastWriteTimeAs(sumFile) && UnChanged(files, sumFile);

    /// <summary>After the file was made.</summary>
    public static void WriteSummary(string[] files, string packFile, string sumFile)
    {
        sumFile.WriteAllText(GetSummary(files));
        packFile.Touch(sumFile);
    }
}
