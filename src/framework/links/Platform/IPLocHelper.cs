namespace KXFrameWork.Basalt;

/// <summary>Knows in which region addresses lie, once the platform has told.</summary>
public static class IPLocHelper
{
    private const string Unknown = "NA";

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("IPLoc");
    private static readonly Lock _SyncRoot = new();
    private static readonly Dictionary<string, string> _ServerLocCache = [];
    private static volatile IPLocation? _MyLocation;

    /// <summary>The platform's address with a slash at its end. Without one nobody is asked.</summary>
    public static string ServiceRoot { get; set; } = AppConfigLoader.SafeLoadAppConfig("IPLocHelper.ServiceRoot", "");

    /// <summary>Two addresses to ask for.</summary>
    public static (string One, string Other) SelfTestServers { get; set; }

    public static string MyIP_Geo => _MyLocation is { } mine ? Show(mine.IP, mine.Location!) : Unknown;
    public static bool? IsCN => _MyLocation?.IsCN;
    public static string IsCNS => IsCN switch { true => "中", false => "外", null => "??" };

    /// <summary>Finds out where this machine is.</summary>
    public static void RefreshMyIP()
    {
        var question = GeoIP.FromIPLocation(_MyLocation);
        question.CacheInSvr = true;
        Ask(question, static answer => _MyLocation = answer, static e => _Logger.Error("获取MyIP区域异常 {0}", e.Message));
    }

    /// <summary>Finds out where a server is.</summary>
    /// <param name="theIPPort">With or without a port.</param>
    public static void RegisterIP(string? theIPPort, bool skipClientCache, bool skipSvrCache, bool cacheInSvr)
    {
        if (!theIPPort.Visible())
            return;
        var ip = theIPPort!.Split(':')[0];
        lock (_SyncRoot)
            if (!skipClientCache && _ServerLocCache.ContainsKey(ip))
                return;
        Ask(new() { IP = ip, SkipCache = skipSvrCache, CacheInSvr = cacheInSvr }, answer =>
        {
            lock (_SyncRoot)
                _ServerLocCache[ip] = answer.Location!;
        }, e => _Logger.Error(e, "获取IP区域异常[{0}]", ip));
    }

    /// <summary>With its region in front, if that is known.</summary>
    public static string GetIPLoc(string theIPPort)
    {
        lock (_SyncRoot)
            return _ServerLocCache.TryGetValue(theIPPort.Split(':')[0], out var region) ? Show(theIPPort, region) : theIPPort;
    }

    /// <summary>Asks for this machine and both <see cref="SelfTestServers"/>, with caches and without. What comes of it stands in the log.</summary>
    public static void SelfTest()
    {
        var (one, other) = SelfTestServers;
        RefreshMyIP();
        Thread.Sleep(1000);
        RegisterIP(one, true, true, false);
        RegisterIP(other, true, true, false);
        Thread.Sleep(2000);
        RegisterIP(one, true, true, true);
        Thread.Sleep(1000);
        RefreshMyIP();
        Thread.Sleep(2000);
        RegisterIP(one, true, false, false);
        Thread.Sleep(2000);
    }

    private static void Ask(GeoIP question, Action<IPLocation> told, Action<Exception> failed)
    {
        if (ServiceRoot == "")
            return;
        The<IKXRestful>.One.Post<GeoIP, IPLocation>(ServiceRoot, nameof(GeoIP), question, answer =>
        {
            if (_Logger.IsTraceEnabled)
                _Logger.Trace("{0}", KXJsonFacade.ToJson(answer));
            if (!answer.Location.Visible())
                return;
            answer.Location = answer.Location!.Replace("/", "", StringComparison.Ordinal);
            told(answer);
        }, failed);
    }

    private static string Show(string? address, string region) => "{1}|{0}".f(address, region.Replace("中国", "", StringComparison.Ordinal));
}
