using KXProtoBuf;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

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
