using System.Globalization;
using System.Text;
using KXProtoBuf;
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

/// <summary>
/// Remembers the row types that files were made with. After a change of theirs the numbers of members are others, so that
/// whatever was stored before has to be made anew.
/// </summary>
internal sealed class RowModelMark
{
    private readonly string file;
    private readonly string model;

    public RowModelMark(string cachePath, CTProtoBufTools tools)
    {
        CTProtoBufToolsConfig.GenResetLog = true;
        if (tools.ResetLog is null)
            tools.ClearAsIfNever();
        tools.AutoResetIf();
        file = cachePath.Sub("_PBSerDefined.txt");
        model = tools.ResetLog!;
        Changed = file.TryReadAllText() != model;
    }

    public bool Changed { get; }

    public void Save() => file.WriteAllText(model);
}

public static class FolderPackUtils
{
    /// <summary>Packs the files of a folder, with their keys, into one; and that as it is shipped. Each only when it is out of date.</summary>
    /// <param name="updateOnly">False packs in any case.</param>
    /// <param name="memo">The kind of files, for the log.</param>
    /// <param name="fileKeyMapper">Gives the key of a file.</param>
    public static void PackZipAndEncryptFolder(
        bool updateOnly, string memo, string pattern, string folder, string dataFile, string lastSummaryFile,
        Func<string, string> fileKeyMapper, string ceDataFile)
    {
        folder.AssertFolderExists();
        var files = Array.ConvertAll(folder.GetFiles(pattern, SearchOption.AllDirectories), static file => file.FullName);
        if (updateOnly && FileSummary.PackedFileValid(files, dataFile, lastSummaryFile))
        {
            KXUtils.Log("没有任何{0}文件更新，因此不用重新生成 [{1}]。".EatWithTID(memo, dataFile.ShortName()));
        }
        else
        {
            KXUtils.Log("{0}文件有更新，重新生成 [{1}]。", memo, dataFile.ShortName());
            KXUtils.Log("Loading: [{0}] files，共[{1}]个...", memo, files.Length);
            var content = files.ToDictionary(fileKeyMapper, static file => file.ReadAllBytes());
            dataFile.ReplaceBy(stream => DirectProtoBufTools.Serialize(content, stream));
            KXUtils.Log("[{0}] Saved.", dataFile);
            FileSummary.WriteSummary(files, dataFile, lastSummaryFile);
        }
        if (dataFile.SameLastWriteTimeAs(ceDataFile))
        {
            KXUtils.Log("[{0}] 没有更新，因此不用重新生成 [{1}]。".EatWithTID(dataFile.ShortName(), ceDataFile));
            return;
        }
        KXUtils.Log("[{0}] 有更新，因此重新生成 [{1}]。".EatWithTID(dataFile.ShortName(), ceDataFile));
        KXPackToolEx.DeflateZip_EasyDesSameLWT(dataFile, ceDataFile);
    }
}
