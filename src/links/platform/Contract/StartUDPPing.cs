/*
 * Request without parameters that is answered with a StartUDPPingResult.
 */
namespace KXFrameWork.Basalt;

[PlatformRoute("/startudpping")]
public sealed class StartUDPPing : IReturn<StartUDPPingResult>;
