namespace Publish;

/// <summary>Writes the lists that an update server needs of the files of one version.</summary>
public static class HotPatchTools
{
    /// <param name="patchFolder">Named after the version's number, somewhere below a folder "static", with a folder for each platform.</param>
    /// <param name="pubURLBase">The address of "static", with a slash at its end.</param>
    /// <returns>False when there are no lists now; the log says why.</returns>
    public static bool GenHotPatchIndexFile(string patchFolder, string pubURLBase)
    {
        var lists = new PatchLists(patchFolder, pubURLBase);
        KXUtils.Log("[{0}] 开始处理服务端HotPatch目录。发布根为 [{1}]", patchFolder, pubURLBase);
        try
        {
            lists.Write();
            KXUtils.LogSuccess("[{0}] HotPatch目录处理完成。 ", patchFolder);
            return true;
        }
        catch (Exception e)
        {
            lists.Delete();
            KXUtils.LogError("{0}", e.Message);
            KXUtils.LogError("[{0}] 处理过程中出现异常，请截屏发给研发。", patchFolder);
            return false;
        }
    }
}
