using MLib.Files;

namespace Corvane.ResourceManager;

// Mods that come with the program: their bundles are read where they are, the rest is an archive that is unpacked.
public static partial class ModPathHelper
{
    private const string Archive = "other.bundle", ArchiveSum = Archive + ".md5.bytes", UnpackedSum = Archive + ".md5.txt";

    private static string Packaged => KXEngineEnv.InStreamingAssetsFolder(StreamedModsRootFolder);

    /// <summary>For a build of the program: packs deployed mods with it, and no others.</summary>
    public static void BuildStreamedMods(IEnumerable<string>? mods)
    {
        Packaged.DelFolder();
        foreach (var name in mods ?? [])
        {
            var (source, target) = (FolderOf(AllModDeployRoot, name), Packaged.Sub(name.ToLowerInvariant()));
            var (bundles, archive) = (source.Sub(DeployABSFolderName), target.Sub(Archive));
            if (bundles.ExistsAsFolder())
            {
                logger.Info("[{0}] >> [{1}]", bundles, target.Sub(DeployABSFolderNameS));
                EasySyncEx.Mirror(bundles, target.Sub(DeployABSFolderNameS));
            }
            logger.Info("[{0}] >> [{1}]", source, archive);
            new KXFastZip { IgnoreDelegate = path => path.IsSubOf(bundles) }.ZipFolder(source, archive, null);
            target.Sub(ArchiveSum).WriteAllText(archive.FileMD5Ex());
        }
    }

    /// <summary>
    /// Unpacks the mods that come with the program, as far as that hasn't been done. Before the loader starts. One that can't be
    /// unpacked, for instance onto a full disk, is tried again with the next start.
    /// </summary>
    public static void PrepareStreamedMods()
    {
        foreach (var gone in FolderNames(AllModStreamedRoot.CreateDir()).Where(static name => !FolderOf(Packaged, name).ExistsAsFolder()).ToList())
        {
            logger.Info("程序不再自带Mod[{0}]", gone);
            AllModStreamedRoot.Sub(gone).SafeDelFolder();
        }
        foreach (var archive in Packaged.GetFiles(Archive, SearchOption.AllDirectories))
        {
            if (Packaged.GetRelativePath(archive.FullName).Split('/') is not [var name, _])
                continue;
            if (!IsValidModName(name))
            {
                logger.Warn("目录名称不正确 [{0}]", archive.FullName);
                continue;
            }
            try
            {
                Prepare(name, archive);
            }
            catch (Exception e)
            {
                logger.Error(e, "Mod[{0}]无法解压", name);
            }
        }
    }

    private static void Prepare(string name, FileInfo archive)
    {
        var target = AllModStreamedRoot.Sub(name.ToLowerInvariant());
        var (expected, unpacked) = (archive.FullName.ParentFolder().Sub(ArchiveSum).TryReadAllText(), target.Sub(UnpackedSum).TryReadAllText());
        if (expected is not null && expected == unpacked)
        {
            logger.Info("Other包不需要重新解压: [{0}]", name);
            return;
        }
        if (expected is null)
            logger.Warn("Other包没有MD5跟随，重新解压. [{0}]", name);
        else if (unpacked is null)
            logger.Warn("Other包本地MD5不存在，重新解压. [{0}]", name);
        else
            logger.Warn("Other包MD5不一致，重新解压. [{0}] [实际{1}] [应该{2}]", name, unpacked, expected);
        // Until everything is there, nothing says so.
        target.Sub(UnpackedSum).Delete();
        new KXFastZip { CheckCrcBeforeOverwrite = true, CleanDstFolder = true }
            .UnZip(archive.OpenRead(), target, null, $"释放MOD[{name}]", logger);
        if (expected is not null)
            target.Sub(UnpackedSum).WriteAllText(expected);
    }
}
