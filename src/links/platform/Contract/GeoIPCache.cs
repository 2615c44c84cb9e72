/*
 * Request without parameters for a list of GeoIPRecord; needs no sign-in.
 */
namespace KXFrameWork.Basalt;

[PlatformRoute("/GeoIPCache")]
public sealed class GeoIPCache : IReturn<List<GeoIPRecord>>;
