namespace KXFrameWork.Basalt.Support;

[PlatformRoute("/geoipstatus")]
public sealed class GetGeoIpStatus : IReturn<GeoIPStatus>
{
    /// <summary>Begin to count anew.</summary>
    public bool Reset { get; set; }
}
