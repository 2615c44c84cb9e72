/*
 * The answer to GeoIP: the place, how caches took part, and an error text. IsCN is worked out from
 * Location on each read, so "中国/广东" gives true and "美国/加州" false.
 */
using System.Runtime.Serialization;

namespace KXFrameWork.Basalt.Support;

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
