/*
 * The lookup totals that GetGeoIpStatus answers; its Reset makes them begin anew.
 */
namespace KXFrameWork.Basalt.Support;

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
