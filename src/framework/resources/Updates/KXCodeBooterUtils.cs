using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Runtime.Loader;
using MLib.Inner;

namespace KXFrameWork.Code;

/// <summary>Loads the code that came with updates, and starts the game. Nothing of the framework is there yet.</summary>
public static class KXCodeBooterUtils
{
    private const int BufferSize = 6 << 20, CopySize = 128 << 10;

    /// <summary>Shows how far the start is. The game's own code goes on with it.</summary>
    public static Action<string, float>? Progress { get; private set; }

    /// <summary>The loaded modules by their file names.</summary>
    public static Dictionary<string, Assembly> AsmDict { get; } = [];

    /// <summary>Lets developers send the files that are missing, on this port and this machine only.</summary>
    public static Action<int>? FtpServer { get; set; }

    /// <param name="beforeLoadAsms">Runs if there is code to load.</param>
    /// <param name="progressAction">Gets what is being done, and how far it is, 0 to 1.</param>
    public static async Task Start(Action? beforeLoadAsms, Action<string, float>? progressAction)
    {
        EngineConsole.KeepStack(LineKind.Info, false);
        EngineConsole.KeepStack(LineKind.Warning, false);
        Progress = progressAction;
        if (NeedSkip())
            return;
        EngineConsole.Info($"★★★ CodeBooter ★★★\n{Paths.HotRoot}");
        // Developers may put files there; a new player has no such folder.
        Directory.CreateDirectory(Paths.StreamingAssets);
        if (!Paths.Check() || !CodeIndex.IsWhole())
        {
            // Whoever hasn't got all of the code plays with the one that was shipped.
            if (!TryStartFtpServer())
                GameEntry.Call();
            return;
        }
        beforeLoadAsms?.Invoke();
        var (buffer, cache) = (new byte[BufferSize], new byte[CopySize]);
        var (key, iv) = (Setting("codekey"), Setting("codeiv"));

        var start = Stopwatch.GetTimestamp();
        buffer = await LoadMetaDlls(buffer, cache, key, iv, progressAction);
        EngineConsole.Info(Timed("加载M耗时 {0:0.000}秒", start));
        start = Stopwatch.GetTimestamp();
        buffer = await LoadHotDlls(buffer, cache, key, iv, progressAction);
        EngineConsole.Info(Timed("加载D耗时 {0:0.000}秒", start));
        if (buffer.Length == BufferSize)
            EngineConsole.Info("Buffer长度足够₪");
        else
            EngineConsole.Warn($"Buffer长度不足{buffer.Length}");

        start = Stopwatch.GetTimestamp();
        var (module, type, method) = await File.ReadAllLinesAsync(Paths.Main) is [_, _, _, _, var a, var b, var c, ..]
            ? (a, b, c) : throw new InvalidDataException($"[{Paths.Main}]不完整");
        EngineConsole.Info($"进入活动工程！{module}.{type}.{method}");
        progressAction?.Invoke("加载成功，准备进入游戏", 1);
        GameEntry.Call(AsmDict[module].GetType(type, throwOnError: true)!, method);
        EngineConsole.Info(Timed($"活动工程进入成功！{module}.{type}.{method} 耗时{{0:0.000}}秒", start));
    }

    /// <summary>When the code is the one that was shipped, starts it and says true.</summary>
    public static bool NeedSkip()
    {
        if (!KXAppEngine.IsEditor && World.Current.Assets.BuiltIn.Get<CodeBooterSettings>(CodeBooterSettings.LoadPath) is { Enabled: true })
            return false;
        EngineConsole.Warn(KXAppEngine.IsEditor
            ? "CodeBooter: 当前是编辑器环境，HotCode不需要启用。试图调用 Assembly-Source.KXFrameWork.Code.Program.Main()"
            : "CodeBooter: HotCode没有启用。试图调用 Assembly-Source.KXFrameWork.Code.Program.Main()");
        GameEntry.Call();
        return true;
    }

    /// <summary>Only for developers, who name a port in an option.</summary>
    public static bool TryStartFtpServer()
    {
        var file = Paths.Options2.Sub_("booter_ftp_port.txt");
        if (!file.ExistsAsFile_() || FtpServer is null)
        {
            EngineConsole.Warn("Plugin资源不完整，使用安装包自带的代码。");
            return false;
        }
        var port = int.Parse(File.ReadLines(file).First(), CultureInfo.InvariantCulture);
        EngineConsole.Info($"Plugin资源不完整，启动FTPServer:{port}. 请上传文件后重启游戏。");
        FtpServer(port);
        return true;
    }

    /// <summary>For code that runs before the framework's own options do.</summary>
    public static bool HasRuntimeOptions(string tag) => Paths.Options.Sub_(tag).ExistsAsFile_() || Paths.Options2.Sub_(tag).ExistsAsFile_();

    /// <summary>Reads what describes modules that were compiled ahead of time. This runtime can do without; a damaged one is reported.</summary>
    /// <returns>The buffer to go on with.</returns>
    public static async Task<byte[]> LoadMetaDlls(byte[] buffer, byte[] cache, byte[]? key, byte[]? iv, Action<string, float>? progressAction)
    {
        var names = await File.ReadAllLinesAsync(Paths.AotMeta);
        for (var i = 0; i < names.Length; i++)
        {
            progressAction?.Invoke("正在加载初始代码资源", (float)i / names.Length);
            (buffer, var length) = await SmartReadFile(buffer, cache, key, iv, InFolder("A", names[i]));
            if (CodeModule.Check(buffer.AsSpan(0, length)) is not 0 and var status)
                EngineConsole.Error($"Loaded Meta[{status}]: {names[i]}");
            else
                EngineConsole.Info("Loaded Meta: " + names[i]);
        }
        return buffer;
    }

    /// <summary>Loads the modules themselves.</summary>
    /// <inheritdoc cref="LoadMetaDlls"/>
    public static async Task<byte[]> LoadHotDlls(byte[] buffer, byte[] cache, byte[]? key, byte[]? iv, Action<string, float>? progressAction)
    {
        var names = await File.ReadAllLinesAsync(Paths.HotDll);
        for (var i = 0; i < names.Length; i++)
        {
            var file = InFolder("H", names[i]) is var updated && updated.ExistsAsFile_() ? updated : InFolder("U", names[i]);
            if (!file.ExistsAsFile_())
                EngineConsole.Error($"找不到[CodeBooter/*/{names[i]}]");
            EngineConsole.Info("Loading " + names[i]);
            progressAction?.Invoke("正在加载热更代码资源", (float)i / names.Length);
            (buffer, var length) = await SmartReadFile(buffer, cache, key, iv, file);
            AsmDict.Add(names[i], HasRuntimeOptions("NewBytesWhenLoadAsm")
                ? Assembly.Load(buffer[..length])
                : AssemblyLoadContext.Default.LoadFromStream(new MemoryStream(buffer, 0, length)));
        }
        return buffer;
    }

    /// <summary>A name that ends in ".zed" is deciphered on another thread. The buffer grows if the file is longer.</summary>
    public static async Task<(byte[] Buffer, int Length)> SmartReadFile(byte[] buffer, byte[] cache, byte[]? key, byte[]? iv, string file)
    {
        if (file.EndsWith(".zed", StringComparison.Ordinal))
        {
            return await MLibMin.AesDecrypAsync(
                file, buffer, key ?? throw new InvalidDataException("缺少设置[codekey]"), iv ?? throw new InvalidDataException("缺少设置[codeiv]"), cache);
        }
        using var source = File.OpenRead(file);
        if (buffer.Length < source.Length)
            buffer = new byte[source.Length];
        return (buffer, (int)source.DumpTo(new MemoryStream(buffer), cache));
    }

    /// <summary>Lets developers see whether a module can be read.</summary>
    public static Task<(byte[] Buffer, int Length)> Test(string file) =>
        SmartReadFile(new byte[BufferSize], new byte[CopySize], Setting("codekey"), Setting("codeiv"), file);

    private static string InFolder(string folder, string name) => Corvane.ResourceManager.SafePath.Below($"{Paths.HotRoot}/CodeBooter/{folder}", name);
    private static byte[]? Setting(string name) => KXEngineEnv.GetRuntimeConfig(name)?.Trim().HexToByteArray();
    private static string Timed(string format, long start) => string.Format(CultureInfo.InvariantCulture, format, Stopwatch.GetElapsedTime(start).TotalSeconds);

    /// <summary>Where the code that came with updates lies.</summary>
    public static class Paths
    {
        public static readonly string Options = KXAppEngine.PersistentDataPath + "/_KXRuntimeOptions";
        public static readonly string Options2 = KXAppEngine.PersistentDataPath + "/_KXRuntimeOptions2";

        /// <summary>Developers may choose another folder.</summary>
        public static readonly string HotRoot = ChosenFolder() ?? KXAppEngine.PersistentDataPath;

        public static readonly string AotMeta = HotRoot + "/CodeBooter/A.txt";
        public static readonly string Main = HotRoot + "/CodeBooter/M.txt";
        public static readonly string HotDll = HotRoot + "/CodeBooter/H.txt";
        public static readonly string StreamingAssets = HotRoot + "/StreamingAssets";

        /// <summary>Everything is there that a start needs.</summary>
        public static bool Check()
        {
            var missing = Array.Find([AotMeta, HotDll, Main], static file => !file.ExistsAsFile_())
                ?? (Directory.Exists(StreamingAssets) ? null : StreamingAssets);
            if (missing is not null)
                EngineConsole.Error("找不到 " + missing);
            return missing is null;
        }

        private static string? ChosenFolder() => Options2.Sub_("HotPatchFolder.txt") is var file && file.ExistsAsFile_() ? File.ReadLines(file).First() : null;
    }
}

/// <summary>Starts the game's code with its scene.</summary>
[Engine.OwnContent]
public sealed class CodeBooter : Engine.Component
{
    protected override void OnStart() => KXCodeBooterUtils.Start(null, null).Forget();
}

/// <summary>Whether the game's code may come with updates. Without this asset it is the code that was shipped.</summary>
public sealed class CodeBooterSettings : Asset
{
    public const string LoadPath = "KXFrameWork/LocalSettings/CodeBooter";

    public bool Enabled;
}

/// <summary>Where the game's own code begins. It is built upon this library, so it is found by its name.</summary>
internal static class GameEntry
{
    private const string Class = "KXFrameWork.Code.Program", Method = "Main";

    /// <exception cref="MissingMethodException">The program has none.</exception>
    public static void Call() => Call(
        AppDomain.CurrentDomain.GetAssemblies().Select(static module => module.GetType(Class)).FirstOrDefault(static type => type is not null)
            ?? throw new MissingMethodException(Class, Method),
        Method);

    /// <inheritdoc cref="Call()"/>
    public static void Call(Type type, string method) =>
        (type.GetMethod(method, BindingFlags.Public | BindingFlags.Static, []) ?? throw new MissingMethodException(type.FullName, method))
        .Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
}
