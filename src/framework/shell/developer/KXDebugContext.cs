using KXFrameWork.ConfigTable;
using KXFrameWork.Rpc;
using KXFrameWork.WebHost;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// A developer's tool, joined to the game on one device: it shows the game's lines and calls its services. Both have the same
/// access key.
/// </summary>
[KXService("_Debug.Remote")]
public sealed class KXDebugContext : IDisposable
{
    private const int PingMS = 5000, FetchMS = 100;

    private readonly KXPoolFiber fiber = new("DbgContext");
    private readonly IDebugViewer viewer;
    private readonly Timer? fetching;
    private int busy;
    private volatile bool disposed;

    public KXDebugContext(DeivceInfo di, IDebugViewer viewer)
    {
        this.viewer = viewer;
        DeviceInfo = KXJsonFacade.CloneByJson(di)!;
        DorrinTolvarDefault.AddAssemblies(nameof(KXDebugContext), typeof(KXDebugContext).Assembly);
        KXWebHostDefaultServerConfig.Https = di.Https;
        KXWebHostDefaultServer.Start(nameof(KXDebugContext), (int)di.ServerPort);
        fiber.Start();
        if (di.Passive)
            fetching = new(_ => Fetch(), null, 0, FetchMS);
        else
            fiber.Enqueue(Ping);
    }

    /// <summary>The device that the tool works with now.</summary>
    public static KXDebugContext? Instance { get; private set; }

    /// <summary>Gets when the device last called, and when it was last reached. On any thread.</summary>
    public event Action<DateTime, DateTime>? ActiveEvent;

    public DeivceInfo DeviceInfo { get; }

    /// <summary>When the device was last reached.</summary>
    public DateTime LastPing { get; private set; }

    /// <summary>When it last called.</summary>
    public DateTime LastAck { get; private set; }

    public static void Reset(DeivceInfo di, IDebugViewer viewer)
    {
        Instance?.Dispose();
        Instance = null;
        Instance = new(di, viewer);
    }

    /// <summary>Runs a method in the game, and fails when that does.</summary>
    public static T? Call<T>(string methodName, params object[] args) =>
        (Instance ?? throw new InvalidOperationException("KXDebugContext")).CallDevice<T>(methodName, args);

    public static KXAppComplexInfo? GetAppComplexInfo() => Call<KXAppComplexInfo>("_KX_Pellix_GetAppComplexInfo");

    /// <summary>Lets devices download what is in a folder, from "/alias/…" of this tool.</summary>
    public void AddFolder(string alias, string path) => KXWebHostFolders.Add(alias, path);

    /// <summary>As <see cref="AddFolder"/>, and no other folder.</summary>
    public void SetFolder(string alias, string path)
    {
        KXWebHostFolders.Clear();
        KXWebHostFolders.Add(alias, path);
    }

    /// <summary>The game forgets its remote configuration and its options.</summary>
    public bool ClearRemoteConfigToDefault(out string errmsg)
    {
        errmsg = "";
        if (CallDevice<string>("_KX_Pellix_DelFile", false, "_KXTemp/RemoteConfig.json") is var file and not "success")
            errmsg += "清理RemoteConfig.json出错. " + file;
        if (CallDevice<string>("_KX_Pellix_ClearFolder", false, "_KXRuntimeOptions") is var options and not "success")
            errmsg += "清理_RuntimeOptions出错. " + options;
        return errmsg.Length == 0;
    }

    /// <summary>Tells the device where this tool is, over and over, or that its lines will be fetched.</summary>
    public void Ping()
    {
        Mini.EatException(() =>
        {
            if (DeviceInfo.Passive)
                CallDevice<string>("_KX_Pellix_PassiveMode");
            else
                CallDevice<string>("_KX_Pellix_SetRemoteEx", DeviceInfo.Https, DeviceInfo.ServerIp!, DeviceInfo.ServerPort);
            LastPing = DateTime.UtcNow;
            ActiveEvent?.Invoke(LastAck, LastPing);
        });
        if (!DeviceInfo.Passive && !disposed)
            fiber.Schedule(Ping, PingMS);
    }

    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        fetching?.Dispose();
        KXWebHostDefaultServer.Stop(nameof(KXDebugContext));
    }

    // What the device calls.

    [KXRPC]
    public static string _KXLog(int level, string msg, string stackTrace)
    {
        KXEngineDbgService.CheckAccess();
        Instance?.Show(level, msg, stackTrace);
        return "success";
    }

    [KXRPC]
    public static string _KX_Pellix_Ping()
    {
        KXEngineDbgService.CheckAccess();
        Instance?.Heard();
        return "success";
    }

    private T? CallDevice<T>(string methodName, params object[] args) =>
        KXWebHostRPCClient.Call<T>(false, DeviceInfo.Ip!, DeviceInfo.Port, methodName, args);

    private void Fetch()
    {
        // The device may take longer than the next turn.
        if (Interlocked.Exchange(ref busy, 1) == 1)
            return;
        try
        {
            Ping();
            var lines = Mini.DefaultOnException([], () => CallDevice<List<Boxed<int, string, string>>>("_KX_Pellix_FetchLog") ?? []);
            foreach (var line in lines)
                Show(line.Value1, line.Value2, line.Value3);
        }
        finally
        {
            busy = 0;
        }
    }

    private void Show(int level, string? msg, string? stackTrace)
    {
        viewer.Log(level, msg, stackTrace);
        Heard();
    }

    private void Heard()
    {
        LastAck = DateTime.UtcNow;
        ActiveEvent?.Invoke(LastAck, LastPing);
    }
}

/// <summary>A device that a developer's tool knows.</summary>
public sealed class DeivceInfo
{
    /// <summary>One that ends in "被动" has its lines fetched; others send them.</summary>
    public string? NickName { get; set; }

    /// <summary>Where the game on it serves developers.</summary>
    public string? Ip { get; set; }

    public uint Port { get; set; }

    /// <summary>Where this tool is, as the device sees it.</summary>
    public string? ServerIp { get; set; }

    public uint ServerPort { get; set; }
    public bool Https { get; set; }

    internal bool Passive => NickName.EndsWithG("被动");

    public override string ToString() => Https ? $"https<>{NickName}:{Port}" : $"{NickName}:{Port}";
}

/// <summary>The devices of a developer, in a file where the tool was started.</summary>
public static class KXDebugConfiger
{
    private const string File = "KXDebugContext.json";

    private static readonly Lazy<Dictionary<string, DeivceInfo>> devices = new(static () =>
        File.TryReadAllText() is { } json ? KXJsonFacade.FromJson<Dictionary<string, DeivceInfo>>(json) ?? [] : []);

    public static Dictionary<string, DeivceInfo> DeviceNameIDDict => devices.Value;

    public static void Save() => File.WriteAllText(KXJsonFacade.ToJson(DeviceNameIDDict).IndentJsonG());
}

/// <summary>The game on the device that <see cref="KXDebugContext"/> is joined to.</summary>
public sealed class DebuggedGame : IRunningGame
{
    public T Call<T>(string methodName, params object?[] args) => KXDebugContext.Call<T>(methodName, args!)!;
}

/// <summary>Shows a developer the lines of a game on another device. Any thread calls it.</summary>
public interface IDebugViewer
{
    /// <param name="level">A <see cref="KXLogLevel"/>.</param>
    void Log(int level, string? msg, string? stackTrace);
}

public sealed class ConsoleDebugViewer : SingletonI<ConsoleDebugViewer, IDebugViewer>, IDebugViewer
{
    public void Log(int level, string? msg, string? stackTrace)
    {
        if ((KXLogLevel)level >= KXLogLevel.Error)
        {
            Mini.Error(stackTrace.Visible() ? msg + "\r\n" + Marked(stackTrace) : msg ?? "");
            return;
        }
        foreach (var line in (Marked(msg) ?? "").Split("\r\n"))
        {
            if ((KXLogLevel)level == KXLogLevel.Warn)
                Mini.Warn(line);
            else
                Mini.Info(line);
        }
    }

    /// <summary>Marks lines, so that they can be told from the tool's own.</summary>
    private static string? Marked(string? text)
    {
        if (text.EndsWithG("\r\n"))
            text = text[..^2];
        return text.Visible() ? "$$ " + string.Join("\r\n$$ ", text.ReplaceLineEndings("\n").Split('\n')) : text;
    }
}
