/*
 * Counts the lookups of one address, apart for each source of the answer.
 */
using System.Runtime.Serialization;

namespace KXFrameWork.Basalt.Support;

/// <summary>How often somebody asked for an address.</summary>
public sealed class GeoIPRecord
{
    public int FetchCount { get; set; }
    public int ClientCacheCount { get; set; }
    public int CacheCount { get; set; }
    public string? Place { get; set; }
    public string? IP { get; set; }
    [IgnoreDataMember] public DateTime LastUpdate { get; set; }
    /// <summary>
    /// Worked out on each read: 2 fetched, 3 from client caches and 5 from the cache give 10.
    /// </summary>
    public int VisitCount => FetchCount + ClientCacheCount + CacheCount;
}
