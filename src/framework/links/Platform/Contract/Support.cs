/*
 * The route attribute, and the requests and answers of the platform's general services: echo, UDP
 * ping, address lookup and the state of the summary storing. A request names its path in
 * PlatformRoute and its answer in IReturn, so the type alone tells a sender where to go and what
 * to expect. Beside the working requests stand some that only ask for state, such as
 * GetUdpPingStatus, GetGeoIpStatus and GetKCPDbInfo.
 */
using System.Runtime.Serialization;
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support;

/// <summary>Where a request goes. What stands in braces is the request's member of that name.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PlatformRouteAttribute(string route) : Attribute
{
    /// <summary>
    /// Set once by the constructor. The attribute isn't inherited, so a class derived from a routed
    /// request has to state a route of its own.
    /// </summary>
    public string Route => route;

    /// <summary>The only ones that are taken there, such as "POST, DELETE"; without it any is.</summary>
    public string? Verbs { get; set; }

    /// <summary>Only with a token.</summary>
    public bool SignedIn { get; set; }
}

/// <summary>A running program.</summary>
public sealed class BasicAppInfo
{
    public string? ExePath { get; set; }
    public string? ExeBuildTime { get; set; }
    public string? Birthday { get; set; }
    public string? Age { get; set; }
    public string? CpuUsage { get; set; }
    public string? CpuInfo { get; set; }
    public string? XmlLog { get; set; }
    public string? WorkingSet64 { get; set; }
    public string? VerboseMemory { get; set; }
    /// <summary>
    /// Takes off folder and extension, so "/srv/node.dll" gives "node"; without an ExePath it is
    /// null.
    /// </summary>
    public string? ExeName => Path.GetFileNameWithoutExtension(ExePath);
}

/// <summary>
/// The token is all that is sent, so there is nothing to fill in.
/// </summary>
[PlatformRoute("/Default/CheckAuthStatus", SignedIn = true)]
public sealed class CheckAuthStatus : IReturn<string>;

/// <summary>Comes back as it is.</summary>
[ProtoContract]
[PlatformRoute("/Echo")]
public sealed class Echo : IReturn<Echo>
{
    [ProtoMember(1)] public string? Message { get; set; }
}

/// <summary>Comes back as it is, from a service that answers later.</summary>
[ProtoContract]
[PlatformRoute("/EchoA")]
public sealed class EchoA : IReturn<EchoA>
{
    [ProtoMember(1)] public string? Message { get; set; }
}

/// <summary>
/// Has no route and is no request, unlike Echo; Id tells messages apart.
/// </summary>
[ProtoContract]
public sealed class EchoLog
{
    [ProtoMember(1)] public uint Id { get; set; }
    [ProtoMember(2)] public string? Message { get; set; }
}

/// <summary>
/// Comes before a ping, because its answer holds the port, the slot and the secret.
/// </summary>
[PlatformRoute("/startudpping")]
public sealed class StartUDPPing : IReturn<StartUDPPingResult>;

/// <summary>Where a ping can be sent.</summary>
public sealed class StartUDPPingResult
{
    public int Slot { get; set; }
    public long Secret { get; set; }
    public long Alive { get; set; }
    public int Port { get; set; }
}

/// <summary>
/// The counterpart of StartUDPPing. RecordFile may stay null.
/// </summary>
[PlatformRoute("/endudpping")]
public sealed class EndUDPPing : IReturn<string>
{
    public string? RecordFile { get; set; }
}

[PlatformRoute("/udppingstatus")]
public sealed class GetUdpPingStatus : IReturn<UDPPingStatus>;

/// <summary>Where is an address? Without one, the caller's.</summary>
[PlatformRoute("/GeoIP")]
public sealed class GeoIP : IReturn<IPLocation>
{
    public string? IP { get; set; }
    /// <summary>
    /// The place the caller already knows, taken from an earlier IPLocation.
    /// </summary>
    public string? LastLocation { get; set; }
    /// <summary>
    /// Two separate choices: SkipCache is about this lookup, CacheInSvr about keeping its answer.
    /// </summary>
    public bool SkipCache { get; set; }
    public bool CacheInSvr { get; set; }

    /// <summary>
    /// Turns an earlier answer into a new request. With a null location both members stay null,
    /// which means the caller's own address; the two cache flags stay false either way.
    /// </summary>
    public static GeoIP FromIPLocation(IPLocation? location) => new() { IP = location?.IP, LastLocation = location?.Location };
}

/// <summary>How often somebody asked for an address.</summary>
public sealed class GeoIPRecord
{
    /// <summary>
    /// The three counters don't overlap in VisitCount, which adds them up, so count a visit in just
    /// one of them.
    /// </summary>
    public int FetchCount { get; set; }
    public int ClientCacheCount { get; set; }
    public int CacheCount { get; set; }
    public string? Place { get; set; }
    public string? IP { get; set; }
    /// <summary>
    /// Marked to be ignored, so it is for use within the process and not part of the answer.
    /// </summary>
    [IgnoreDataMember] public DateTime LastUpdate { get; set; }
    /// <summary>
    /// With 2, 3 and 5 in the counters it gives 10.
    /// </summary>
    public int VisitCount => FetchCount + ClientCacheCount + CacheCount;
}

/// <summary>
/// Brings the single records, where GetGeoIpStatus brings the totals.
/// </summary>
[PlatformRoute("/GeoIPCache")]
public sealed class GeoIPCache : IReturn<List<GeoIPRecord>>;

/// <summary>
/// Totals over all addresses, with failures counted apart as Error and Exception.
/// </summary>
public sealed class GeoIPStatus
{
    public string? Birthday { get; set; }
    public int Requested { get; set; }
    public int ClientCached { get; set; }
    public int Fetched { get; set; }
    public int Cached { get; set; }
    public int Error { get; set; }
    public int Exception { get; set; }
}

[PlatformRoute("/geoipstatus")]
public sealed class GetGeoIpStatus : IReturn<GeoIPStatus>
{
    /// <summary>Begin to count anew.</summary>
    public bool Reset { get; set; }
}

/// <summary>
/// IsCN looks for the country's name anywhere in Location, so "中国/广东" is true and "美国/加州" false. A
/// Location without visible text gives null, so callers have three cases to handle.
/// </summary>
public sealed class IPLocation
{
    public string? IP { get; set; }

    /// <summary>"中国/广东".</summary>
    public string? Location { get; set; }

    public bool UseClientCache { get; set; }
    public bool UseSvrCache { get; set; }
    public string? Error { get; set; }
    public int SvrCacheCount { get; set; }

    /// <summary>Null when nobody knows.</summary>
    [IgnoreDataMember] public bool? IsCN => Location.Visible() ? Location!.Contains("中国", StringComparison.Ordinal) : null;
}

/// <summary>How the platform keeps the summaries of links.</summary>
public sealed class KCPDBInfo
{
    /// <summary>Why it doesn't.</summary>
    public string? Disabled { get; set; }

    /// <summary>
    /// Null means that there is no figure, which is not the same as 0.
    /// </summary>
    public int? Posted { get; set; }
    public int? Queued { get; set; }
    public int? Wrote { get; set; }
    public int? MaxQueued { get; set; }
    public int? MaxBatch { get; set; }
    public int? LastBatch { get; set; }
    public string? MaxWriteCost { get; set; }
    public string? AvgWriteCost { get; set; }
    public string? MinWriteCost { get; set; }
    public string? WriteThread { get; set; }
    public string? AreaDisabled { get; set; }
    public int? AreaGot { get; set; }
    public int? AreaError { get; set; }
    public int? AreaActive { get; set; }
    /// <summary>
    /// The process that answers, so the figures can be read against its age and load.
    /// </summary>
    public BasicAppInfo? App { get; set; }
}

[PlatformRoute("/KCPDb")]
public sealed class GetKCPDbInfo : IReturn<KCPDBInfo>;
