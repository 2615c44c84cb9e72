using System.Diagnostics;
using System.Globalization;
using MLib.Files;

namespace Corvane.ResourceManager;

// Whether the files of a mod are still those of its author. A list beside them tells their names and sizes, and a digest.
public sealed partial class ModAgent
{
    public const string MD5Version = "2";
    public const string MD5InfoFileName = "_MD5Info.json";
    public const string MD5FileListFileName = "_MD5List.json";

    private static readonly IKXLogger MD5Logger = KXLogManager.GetLogger("ModMD5");

    public string MD5File => Root.Sub(MD5InfoFileName);
    public string MD5FileListFile => Root.Sub(MD5FileListFileName);
    public bool HasMD5 => MD5File.ExistsAsFile();

    private string KindWord => IsExternal ? "外部" : "标准";

    public MD5Info CreateMD5Json(bool noSave = false, bool quickOnly = false, string[]? folders = null, IReadOnlySet<string>? whiteList = null) =>
        CreateMD5Json(noSave, ModName, Root, quickOnly, folders, whiteList);

    /// <summary>Lists the files of a mod as they are now, and keeps the result beside them.</summary>
    public static MD5Info CreateMD5Json(
        bool noSave, string modName, string root, bool quickOnly = false, string[]? folders = null, IReadOnlySet<string>? whiteList = null)
    {
        var found = CoreMD5(root, IsListed, quickOnly, folders, whiteList);
        var info = new MD5Info
        {
            Version = MD5Version,
            QuickMD5 = found.QuickMD5,
            MD5 = found.MD5,
            ModName = modName,
            ModNameShowName = TryGetNameInDefaultConfig(root),
            ScanFiles = found.ScanFiles,
            FileCount = found.FileCount,
            FileSize = found.FileSize,
            ExtraFiles = found.ExtraFileList,
            FileSizeS = found.FileSize.ToGMKBB(),
            Folders = folders,
            BuildTime = DateTime.Now.ToString("yyyy-MMdd_HH:mm:ss_zzz", CultureInfo.InvariantCulture),
            BuildSysInfo = KXCommon.GetDeviceInfo(),
            Author = GameUserNameHolder.UserName,
            BuildAppVersion = AppPubSNHolder.Value,
        };
        if (!noSave)
        {
            root.Sub(MD5InfoFileName).WriteAllText(KXJsonFacade.ToJson(info).IndentJsonG());
            root.Sub(MD5FileListFileName).WriteAllText(string.Join("\r\n", found.QuickFileList));
        }
        return info;
    }

    /// <summary>For authors, who read in the log what became of it.</summary>
    public static MD5Info CreateMD5JsonByAuthor(string modName, string root, string[]? folders, string memo)
    {
        var clock = Stopwatch.StartNew();
        var info = CreateMD5Json(false, modName, root, folders: folders);
        MD5Logger.Info("{10}时生成校验 [{7}] [{0}/{1}] File[{8}>{2}/{3}/{4}] [{5}-{6}] {9}",
            info.ModName, info.ModNameShowName, info.FileCount, info.FileSizeS, info.FileSize, info.QuickMD5, info.MD5,
            clock.Elapsed.FormatTimeSpanShort(), info.ScanFiles, info.BuildTime, memo);
        return info;
    }

    public MD5InfoSimple CoreMD5(Func<string, bool> coreRule, bool quickModeOnly, string[]? folders) =>
        CoreMD5(Root, coreRule, quickModeOnly, folders, null);

    /// <param name="coreRule">Which files count at all, by their path below the root.</param>
    /// <param name="folders">Only those; null for all.</param>
    /// <param name="whiteList">The files that are expected, in lower case; null when all are.</param>
    public static MD5InfoSimple CoreMD5(
        string root, Func<string, bool> coreRule, bool quickModeOnly, string[]? folders, IReadOnlySet<string>? whiteList)
    {
        var files = (folders is { Length: > 0 } ? folders.Select(folder => Below(root, folder)) : [root])
            .SelectMany(FolderStrExts.GetAllFiles).ToList();
        var listed = files.Select(file => (Path: root.GetRelativePath(file.FullName), File: file)).Where(one => coreRule(one.Path))
            .ToLookup(one => whiteList is null or { Count: 0 } || whiteList.Contains(one.Path.ToLowerInvariant()));
        var expected = listed[true].ToList();
        string[] quick = [.. expected.Select(one => string.Create(CultureInfo.InvariantCulture, $"{one.Path.ToLowerInvariant()}\t{one.File.Length}"))];
        Array.Sort(quick, StringComparer.Ordinal);
        string[] extra = [.. listed[false].Select(one => one.Path).Order(StringComparer.Ordinal)];
        return new()
        {
            ScanFiles = files.Count,
            FileCount = expected.Count,
            FileSize = expected.Sum(static one => one.File.Length),
            QuickMD5 = string.Join(", ", quick).MD5G(),
            MD5 = quickModeOnly ? null : expected.Select(static one => one.File.FullName.FileMD5()).SortThenMD5G(),
            QuickFileList = quick,
            ExtraFileList = extra.Length == 0 ? null : extra,
        };
    }

    /// <summary>Compares the files with their list, and deletes those that aren't in it if asked to.</summary>
    /// <param name="quickMode">Only names and sizes.</param>
    /// <param name="ignoreExtra">Files that aren't in the list do no harm.</param>
    /// <returns>Null when there is nothing to compare with.</returns>
    public bool? CheckMD5(bool quickMode, bool ignoreExtra, bool removeExtraWhenOK, out string msg)
    {
        var clock = Stopwatch.StartNew();
        var result = CheckMD5Inner(quickMode, ignoreExtra, out msg, out var now, out var saved);
        if (result is null || now is null)
            return result;
        MD5Logger.Debug("检查校验 [{5}/{4}] Mod[{7}/{0}/{1}] 文件[{8}>{2}个/{3}/{9}{11}] {6}{10}",
            now.ModName, now.ModNameShowName, now.FileCount, now.FileSizeS, clock.Elapsed.FormatTimeSpanShort(), ModeWord(quickMode),
            result.Value ? "成功" : msg, KindWord, now.ScanFiles, now.FileSize,
            result.Value ? $" {now.MD5Using(quickMode)} {saved!.BuildTime}" : "", (now.ExtraFiles?.Length ?? 0).EmptyOrFmt(", {0}多余"));
        if (result.Value && now.ExtraFiles is not null && removeExtraWhenOK && Root == DeployRoot)
            RemoveExtra(now.ExtraFiles, now.ModNameShowName);
        return result;
    }

    /// <param name="newInfo">What is there now.</param>
    /// <param name="info">What its author had.</param>
    /// <inheritdoc cref="CheckMD5"/>
    public bool? CheckMD5Inner(bool quickOnly, bool ignoreExtra, out string msg, out MD5Info? newInfo, out MD5Info? info)
    {
        (newInfo, info) = (null, null);
        if (!HasMD5)
        {
            msg = "没有MD5文件";
            return null;
        }
        var clock = Stopwatch.StartNew();
        try
        {
            info = KXJsonFacade.FromJson<MD5Info>(MD5File.ReadAllText()) ?? throw new InvalidDataException("文件是空的");
        }
        catch (Exception e)
        {
            msg = $"校验失败:(MD5读取异常 {e.Message})";
            return false;
        }
        if (info.Version != MD5Version)
        {
            msg = "校验过期";
            return null;
        }
        try
        {
            var whiteList = ignoreExtra
                ? MD5FileListFile.ReadAllLines().Select(static line => line.Split('\t', 2)[0].ToLowerInvariant()).ToHashSet(StringComparer.Ordinal)
                : null;
            newInfo = CreateMD5Json(true, quickOnly, info.Folders, whiteList);
        }
        catch (Exception e)
        {
            msg = $"校验失败:(MD5FileList读取异常 {e.Message})";
            return false;
        }
        var time = clock.Elapsed.FormatTimeSpanShort();
        if (newInfo.MD5Using(quickOnly) == info.MD5Using(quickOnly))
        {
            msg = $"校验成功, 耗时[{ModeWord(quickOnly)}/{time}]";
            return true;
        }
        var difference =
            newInfo.FileCount != info.FileCount ? $"文件个数[{newInfo.FileCount}≠{info.FileCount}])"
            : newInfo.FileSize != info.FileSize ? $"文件大小[{newInfo.FileSize}≠{info.FileSize}])"
            : $"{ModeWord(quickOnly)}MD5[{newInfo.MD5Using(quickOnly)}≠{info.MD5Using(quickOnly)}])";
        msg = $"校验失败[{time}/{info.BuildTime}]:({difference}";
        return false;
    }

    private void RemoveExtra(string[] files, string? showName)
    {
        if (KXEngineEnv.IsEditor && !KXRuntimeOptions.Has("RL_RemoveExtraWhenCheckMOD5MD5OKInEditor"))
        {
            MD5Logger.Warn("MOD[{0}/{1}/{2}] 的MD5校验过期", KindWord, ModName, showName);
            return;
        }
        MD5Logger.Warn("清理多余文件 [{0}个]\r\n{1}", files.Length, string.Join("\r\n", files));
        foreach (var file in files)
            Root.Sub(file).SafeDeleteFile();
    }

    /// <summary>Neither hidden files nor the lists themselves, which nobody could list before they are written.</summary>
    private static bool IsListed(string path) =>
        Path.GetFileNameWithoutExtension(path).Visible() && !path.StartsWith('.') && !path.Contains("/.", StringComparison.Ordinal)
        && path is not (MD5InfoFileName or MD5FileListFileName);

    /// <summary>The folders stand in a file of the mod, and what is found in them may be deleted.</summary>
    private static string Below(string root, string folder) =>
        root.Sub(folder) is var full && full.IsSubOf(root) ? full : throw new InvalidDataException($"[{folder}]不在MOD目录之内");

    private static string ModeWord(bool quickMode) => quickMode ? "快速" : "慢速";

    /// <summary>What a mod's files were when its author finished it. Stored as JSON beside them.</summary>
    public sealed class MD5Info
    {
        public string Memo => "此文件自动生成，请勿修改. This file is auto created, please do not modify.";
        public string? Version { get; set; }
        public string? QuickMD5 { get; set; }

        /// <summary>Null when only names and sizes were looked at.</summary>
        public string? MD5 { get; set; }

        public string? ModName { get; set; }
        public string? ModNameShowName { get; set; }
        public int ScanFiles { get; set; }
        public int FileCount { get; set; }
        public long FileSize { get; set; }
        public string[]? ExtraFiles { get; set; }
        public string? FileSizeS { get; set; }

        /// <summary>The folders that were listed; null for all.</summary>
        public string[]? Folders { get; set; }

        public string? BuildTime { get; set; }
        public string? BuildSysInfo { get; set; }
        public string? Author { get; set; }
        public string? BuildAppVersion { get; set; }

        public string? MD5Using(bool quickMode) => quickMode ? QuickMD5 : MD5;
    }

    /// <summary>What a listing of a mod's files found.</summary>
    public sealed record MD5InfoSimple
    {
        /// <summary>Before anything was left out.</summary>
        public required int ScanFiles { get; init; }

        public required int FileCount { get; init; }
        public required long FileSize { get; init; }

        /// <summary>The sum of the names and sizes.</summary>
        public required string QuickMD5 { get; init; }

        /// <summary>The sum of the contents alone, whatever the files are called. Null when nobody asked for it.</summary>
        public string? MD5 { get; init; }

        /// <summary>A line for each file: its path in lower case, a tab, its size.</summary>
        public required IReadOnlyList<string> QuickFileList { get; init; }

        /// <summary>The files that weren't expected; null when there are none.</summary>
        public string[]? ExtraFileList { get; init; }
    }
}
