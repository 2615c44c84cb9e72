using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Net.Sockets;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Xml.Serialization;
using MLib.Files;

namespace MLib;

// What a program asks of its system: culture, threads, sockets, memory, folders.
public static partial class Mini
{
    private const int China = 2052;
    private const int UnitedStates = 1033;

    private static long stackSum;

    /// <summary>Gives the calling thread the culture of China, or the next best that the system has.</summary>
    public static void SetCultureInfo()
    {
        var before = CultureInfo.CurrentCulture;
        if (before.LCID != China)
            CultureInfo.CurrentCulture =
                DefaultOnException(null, static () => (CultureInfo?)new CultureInfo(China))
                ?? DefaultOnException(CultureInfo.InvariantCulture, static () => new CultureInfo(UnitedStates));
        var now = CultureInfo.CurrentCulture;
        if (now.LCID == before.LCID)
            Info("当前语言为 [{0}]", now.ToStrG());
        else
            Info("当前语言修改 [{0}], 之前[{1}]", now.ToStrG(), before.ToStrG());
    }

    /// <summary>Makes the XML serializer do without generated code, and returns its mode.</summary>
    public static string? SetXmlSerializerReflectOnly()
    {
        var mode = typeof(XmlSerializer).GetProperty("Mode", BindingFlags.Static | BindingFlags.NonPublic)!;
        mode.SetValue(null, Enum.ToObject(mode.PropertyType, 1));
        return mode.GetValue(null)?.ToString();
    }

    public static bool RunningInWindows =>
        PlatformAware.IsRunningInWinPlayer
        || (PlatformAware.NoEngineContext && Path.DirectorySeparatorChar != Path.AltDirectorySeparatorChar);

    /// <summary>The program was installed without the content that it can download.</summary>
    public static bool IsMinimalDeploy => Solo<IKnowMinimalDeploy>.One is { IsMinimalDeploy: true };
    public static bool IsNormalDeploy => !IsMinimalDeploy;

    public static Thread StartG(this Thread thread)
    {
        thread.Start();
        return thread;
    }

    public static Thread StartG(this Thread thread, object? state)
    {
        thread.Start(state);
        return thread;
    }

    /// <summary>Never throws.</summary>
    public static void SafeCloseSock(ref Socket? socket)
    {
        var closing = socket;
        socket = null;
        EatException(() => closing?.Dispose());
    }

    /// <summary>Tells whether there was one and it closed properly; never throws.</summary>
    public static bool SafeCloseSock(ref UdpClient? socket)
    {
        var closing = socket;
        socket = null;
        return closing is not null && DefaultOnException(false, () =>
        {
            closing.Dispose();
            return true;
        });
    }

    public static void DummyAction() { }

    /// <summary>What is written to it is lost.</summary>
    public static TextWriter DummySW => new StreamWriter(Stream.Null);

    /// <summary>What the program's objects take, in megabytes.</summary>
    public static string GetUsedMem() => "{0:N}M.".f(GC.GetTotalMemory(false) / 1048576.0);

    public static void ConsoleOutMemUsage() => Info("已经使用内存: " + GetUsedMem());

    /// <summary>Collects everything that can be collected, and tells how much it was.</summary>
    public static void ClearMemVerbose(Action<string>? display = null)
    {
        var before = GC.GetTotalMemory(false);
        GC.Collect();
        var after = GC.GetTotalMemory(false);
        (display ?? Info)("清理内存 {0} = {1} - {2}".f((before - after).ToMBKBB(), before.ToMBKBB(), after.ToMBKBB()));
    }

    /// <summary>Each disposal tells how many bytes more the program's objects take by then.</summary>
    public static DisposeHelper MemoryDiff(Action<long> onGot)
    {
        var before = GC.GetTotalMemory(false);
        return DisposeHelper.Create(() => onGot(GC.GetTotalMemory(false) - before));
    }

    /// <summary>Fills the unused stack, in which old references can keep objects alive.</summary>
    /// <param name="count">How deep, in steps of 100 bytes.</param>
    public static void ClearStack(int count, int n) => ClearStack((count + 1) / 2, n * 0x100000001L);

    /// <param name="count">How deep, in steps of 200 bytes.</param>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void ClearStack(int count, long n)
    {
        if (count < 1)
            return;
        Span<long> frame = stackalloc long[25];
        frame.Fill(n);
        foreach (var one in frame)
            stackSum += one;
        ClearStack(count - 1, n);
    }

    /// <summary>A folder below <paramref name="root"/> or below the nearest folder above it that has one of that name.</summary>
    public static string? GetFolder(string root, string dir)
    {
        for (var at = root.FullPathG(); ; at = at.ParentFolder())
        {
            if (at.Sub(dir) is var found && Directory.Exists(found))
                return found;
            if (at == at.ParentFolder())
                return null;
        }
    }

    /// <summary>Begins at the current folder.</summary>
    public static string? GetFolder(string dir) => GetFolder(Environment.CurrentDirectory, dir);

    public static bool TryGetFolder(string dir, [NotNullWhen(true)] out string? path) => (path = GetFolder(dir)) is not null;

    public static string GetFolderOrThrow(string dir) => GetFolderOrThrow(Environment.CurrentDirectory, dir);
    public static string GetFolderOrThrow(string root, string dir) => GetFolder(root, dir) ?? throw new Exception($"找不到目录[{dir}]");

    /// <summary>A path below root; one that begins with ".../" is looked for as <see cref="GetFolder(string, string)"/> does.</summary>
    public static string? SubOrSib(string root, string sub) => Climbs(sub) ? GetFolder(root, sub[3..]) : root.Sub(sub);

    public static string? SubOrSib(string sub) => SubOrSib(Environment.CurrentDirectory, sub);

    /// <inheritdoc cref="SubOrSib(string, string)"/>
    public static string? SibOrFull(string folderPath) => Climbs(folderPath) ? GetFolder(folderPath[3..]) : folderPath.FullPathG();

    private static bool Climbs(string path) => path is ['.', '.', '.', '/' or '\\', ..];

    public static void DirectoryCopy(string srcDir, string dstDir, bool copySubDirs, bool overWrite)
    {
        if (!Directory.Exists(srcDir))
            return;
        // Listed before the first copy, so that a folder can be copied into itself.
        var files = Directory.GetFiles(srcDir);
        var folders = copySubDirs ? Directory.GetDirectories(srcDir) : [];
        Directory.CreateDirectory(dstDir);
        foreach (var file in files)
        {
            var target = Path.Combine(dstDir, Path.GetFileName(file));
            if (overWrite || !File.Exists(target))
                File.Copy(file, target, overWrite);
        }
        foreach (var folder in folders)
            DirectoryCopy(folder, Path.Combine(dstDir, Path.GetFileName(folder)), copySubDirs, overWrite);
    }

    /// <summary>Tells the assets of a folder that end in one of these texts.</summary>
    /// <param name="topOnly">Without those in folders below it.</param>
    public static Predicate<string> CreateFolderExtCondition(string assetFolder, bool topOnly, params string[] ext)
    {
        var folder = assetFolder is [.., '/' or '\\'] ? assetFolder : assetFolder + "/";
        return asset =>
            !asset.EndsWith('/') && asset.StartsWith(folder, StringComparison.Ordinal)
            && ext.Any(one => asset.EndsWith(one, StringComparison.Ordinal))
            && !(topOnly && asset.AsSpan(folder.Length).Contains('/'));
    }

    /// <summary>Deletes the log files in a folder that are older than that. Never throws.</summary>
    public static void ClearLogFile(string logPath, TimeSpan keep)
    {
        try
        {
            var oldest = DateTime.UtcNow - keep;
            var expired = LogFiles().Where(one => File.GetLastWriteTimeUtc(one) < oldest).ToList();
            foreach (var file in expired)
                EatException(() => File.Delete(file));
            if (expired.Count > 0)
                Info("删除了 {0} 个过期， 还有 {1} 个日志文件。", expired.Count, LogFiles().Length);
        }
        catch (Exception)
        {
            Warn("删除过期日志文件失败。");
        }

        string[] LogFiles() => Directory.GetFiles(logPath, "*.log");
    }

    /// <summary>For developers: makes the settings in the current folder refer to the release build.</summary>
    public static void TryReplaceBinDebugToReleaseAppConfigYaml()
    {
        const string file = "AppConfig.yaml";
        if (!File.Exists(file))
            return;
        var before = File.ReadAllText(file);
        var after = before.Replace(@"\bin\Debug\", @"\bin\Release\", StringComparison.Ordinal);
        if (before == after)
        {
            Info(@"[AppConfig.yaml] 中没有 \bin\Debug\");
            return;
        }
        File.WriteAllText(file, after);
        Success(@"[AppConfig.yaml] 中的 \bin\Debug\ 全部替换为 \bin\Release\ 了");
    }
}
