/*
 * Lists the hosts, each as an AppHostInfo; no token is needed.
 */
namespace KXFrameWork.Basalt.Support.IDService;

[PlatformRoute("/AppHosts")]
public sealed class GetAllAppHost : IReturn<List<AppHostInfo>>;
