using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// Finds the mods that the game can start with. One that can't be opened is left out, with those that need it; the log says why.
/// </summary>
internal static partial class LoadableMods
{
    /// <summary>Of bytes. Each start reads them several times.</summary>
    private const int LongestList = 4 << 20;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    /// <summary>Their names in lower case, in the same order.</summary>
    public static List<string> Of(IEnumerable<string> modNames) => [.. Find(modNames).Select(static one => one.ModName)];

    /// <summary>Each behind those that it needs.</summary>
    public static List<string> InOrder(IEnumerable<string> modNames) => RequiresInfo.Order(Find(modNames));

    private static List<RequiresInfo> Find(IEnumerable<string> modNames)
    {
        var opened = modNames.Distinct(StringComparer.OrdinalIgnoreCase).Select(name => Try(name, () => Open(name))).OfType<RequiresInfo>().ToList();
        var byName = opened.ToDictionary(static one => one.ModName, StringComparer.Ordinal);
        return [.. opened.Where(mod => Try(mod.ModName, () => RequireFinder.FindAllRequires(byName, mod, [])) is not null)];
    }

    /// <summary>Reads everything of a mod that the loader will ask for when it starts.</summary>
    private static RequiresInfo Open(string name)
    {
        var agent = new ModAgent(name);
        CheckKinds(agent.Root);
        FileInfo[] lists = [.. agent.InterfaceFolder.GetTopFiles(), .. agent.ConfigFolder.GetTopFiles("default.json"), .. agent.Root.GetTopFiles("_MD5*.json")];
        if (Array.Find(lists, static file => file.Length > LongestList) is { } list)
            throw new InvalidDataException($"[{list.FullName}]太长");
        // An author's link would lead to whatever its player has.
        if (new DirectoryInfo(agent.Root).LinkTarget is not null
            && agent.InterfaceFolder.Sub(ModPathHelper.NameFile).TryReadAllText()?.Trim().ToLowerInvariant() != agent.ModName)
            throw new InvalidDataException($"[{agent.Root}]是链接，指向的不是这个MOD");
        agent.TryLoadResourceIndex();
        new OverrideDict().LoadSingle(agent);
        return agent.Requires;
    }

    /// <summary>The mod's folder may itself be a link to the mod. What those in it lead to isn't the author's to give, and may have no end; nor has a pipe.</summary>
    private static void CheckKinds(string root)
    {
        // What lies in a folder that can't be listed could still be opened by its name.
        var all = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = 0, IgnoreInaccessible = false };
        var (mod, count) = (new DirectoryInfo(root), 0);
        // What a link leads to stays as it is.
        var isOwn = mod.LinkTarget is null;
        if (isOwn)
        {
            LetDelete(mod.Parent!);
            LetDelete(mod);
        }
        foreach (var one in mod.EnumerateFileSystemInfos("*", all))
        {
            if (++count > ModArchive.MostFiles)
                throw new InvalidDataException($"[{root}]里超过{ModArchive.MostFiles}个文件");
            if (one.LinkTarget is not null)
                throw new InvalidDataException($"[{one.FullName}]是链接");
            if (one is FileInfo { Length: 0 } && IsPipe(one.FullName))
                throw new InvalidDataException($"[{one.FullName}]是管道");
            if (isOwn && one is DirectoryInfo folder)
                LetDelete(folder);
            // Some disks hold times that a DateTime can't. The loader will ask for those of lists and tables.
            _ = one.LastWriteTimeUtc;
        }
    }

    /// <summary>An archive may have made a folder read-only: its player would never be rid of what is in it.</summary>
    private static void LetDelete(DirectoryInfo folder) => Mini.EatException(() =>
    {
        if (!OperatingSystem.IsWindows() && !folder.UnixFileMode.HasFlag(UnixFileMode.UserWrite))
            folder.UnixFileMode |= UnixFileMode.UserWrite;
    });

    /// <summary>Whoever opens one to read waits until somebody writes, unless he asks not to.</summary>
    private static bool IsPipe(string file)
    {
        if (OperatingSystem.IsWindows())
            return false;
        const int noWait = 0x800, noWaitOnMacOS = 0x4;
        using var handle = new SafeFileHandle(open(file, OperatingSystem.IsMacOS() ? noWaitOnMacOS : noWait), ownsHandle: true);
        if (handle.IsInvalid)
            return false;
        using var opened = new FileStream(handle, FileAccess.Read, bufferSize: 0);
        return !opened.CanSeek;
    }

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int open(string path, int flags);

    private static T? Try<T>(string name, Func<T> work) where T : class
    {
        try
        {
            return work();
        }
        catch (Exception e)
        {
            logger.Error("Mod[{0}]无法加载，已跳过。{1}", name, e.Message);
            return null;
        }
    }
}
