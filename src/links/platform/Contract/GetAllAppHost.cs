/*
 * Request without parameters for a list of AppHostInfo; needs no sign-in.
 */
namespace KXFrameWork.Basalt;

[PlatformRoute("/AppHosts")]
public sealed class GetAllAppHost : IReturn<List<AppHostInfo>>;
