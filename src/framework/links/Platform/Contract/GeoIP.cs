/*
 * Asks for the place of an address, and can hand in the place known from an earlier answer.
 */
namespace KXFrameWork.Basalt.Support;

/// <summary>Where is an address? Without one, the caller's.</summary>
[PlatformRoute("/GeoIP")]
public sealed class GeoIP : IReturn<IPLocation>
{
    public string? IP { get; set; }
    public string? LastLocation { get; set; }
    public bool SkipCache { get; set; }
    public bool CacheInSvr { get; set; }

    /// <summary>
    /// A null location leaves both members null, and so asks about the caller.
    /// </summary>
    public static GeoIP FromIPLocation(IPLocation? location) => new() { IP = location?.IP, LastLocation = location?.Location };
}
