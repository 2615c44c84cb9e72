/*
 * Asks for the lookup records as a list of GeoIPRecord, without any filter.
 */
namespace KXFrameWork.Basalt.Support;

[PlatformRoute("/GeoIPCache")]
public sealed class GeoIPCache : IReturn<List<GeoIPRecord>>;
