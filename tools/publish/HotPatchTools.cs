using System.Globalization;
using System.Security;
using System.Text;
using KXProtoBuf;
using MLib.Files;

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

/// <summary>The lists of one version: for each platform the files with their sums, and one list of phones together.</summary>
internal sealed class PatchLists(string patchFolder, string pubURLBase)
{
    public const string Desktop = "desktop";

    private const string Root = "/static/", End = "</patches>", Combined = "ios&android_patches.txt";

    /// <summary>There is always a list for these, if only an empty one.</summary>
    private static readonly string[] phones = ["android", "ios"];

    private readonly string _PatchFolder = Path.GetFullPath(patchFolder);

    private string Version => Path.GetFileName(_PatchFolder);

    public static string ListOf(string platform) => platform + "_patches.txt";

    public void Write()
    {
        var combined = new StringBuilder(GetPatchesString(null));
        foreach (var platform in phones)
            combined.Append(PatchHandle(platform));
        _PatchFolder.Sub(Combined).WriteAllText(combined + End);
        if (_PatchFolder.Sub(Desktop).ExistsAsFolder())
            PatchHandle(Desktop);
    }

    public void Delete()
    {
        foreach (var list in phones.Append(Desktop).Select(ListOf).Append(Combined))
            _PatchFolder.Sub(list).Delete();
    }

    /// <summary>Writes both lists of a platform, one for people and index files and one for quick comparisons.</summary>
    /// <returns>The lines of its files.</returns>
    private string PatchHandle(string platform)
    {
        var folder = _PatchFolder.Sub(platform);
        var files = folder.GetTopFiles().OrderBy(static file => file.Name, StringComparer.Ordinal).ToList();
        // Who publishes for desktops needs no phones.
        if (files.Count == 0 && !_PatchFolder.Sub(Desktop).ExistsAsFolder())
            KXUtils.LogWarning(folder.ExistsAsFolder() ? "{0} 文件夹没有文件！" : "没有 {0} 文件夹！", platform);
        var md5Dict = new Dictionary<string, string>(StringComparer.Ordinal);
        var lines = string.Concat(files.Select(file => GetPatchString(platform, file, md5Dict)));
        var size = Rounded(files.Sum(static file => file.Length) / 1024.0 / 1024.0);
        _PatchFolder.Sub(ListOf(platform)).WriteAllText(GetPatchesString(size) + lines + End);
        _PatchFolder.Sub(platform + "_patches.bin").WriteAllBytes(DirectProtoBufTools.Serialize(md5Dict));
        return lines;
    }

    private string GetPatchesString(string? size) =>
        $"<patches v=\"{Escape(Version)}\" size=\"{(size is null ? "" : size + "MB")}\" kickofftype=\"optional\" content=\"\">{Environment.NewLine}";

    private string GetPatchString(string platform, FileInfo file, Dictionary<string, string> md5Dict)
    {
        var md5 = MD5Utils.GetMD5WithFilePath(file.FullName).ToUpperInvariant();
        md5Dict.Add(file.Name.ToLowerInvariant(), md5);
        return $"    <patch platform=\"{platform}\" name=\"{Escape(file.Name)}\" url=\"{Escape(pubURLBase + PathRelativeToPubBase(file))}\" md5=\"{md5}\" "
            + $"size=\"{Rounded(file.Length / 1024.0)}\"/>{Environment.NewLine}";
    }

    /// <summary>As an address has it.</summary>
    private string PathRelativeToPubBase(FileInfo file)
    {
        var root = Slashed(_PatchFolder).LastIndexOf(Root, StringComparison.Ordinal);
        if (root < 0)
            throw new InvalidOperationException("必须在static目录下面运行。");
        var path = Slashed(file.FullName);
        if (!path.StartsWithG(Slashed(_PatchFolder)[..root]))
            throw new InvalidOperationException("目录结构不对");
        return string.Join('/', path[(root + Root.Length)..].Split('/').Select(Uri.EscapeDataString));
    }

    private static string Slashed(string path) => path.Replace(Path.DirectorySeparatorChar, '/');
    private static string Rounded(double size) => Math.Round(size, 2).ToString(CultureInfo.InvariantCulture);
    private static string? Escape(string text) => SecurityElement.Escape(text);
}
