/*
 * Asks for a place to ping; StartUDPPingResult brings port, slot and secret.
 */
namespace KXFrameWork.Basalt.Support;

[PlatformRoute("/startudpping")]
public sealed class StartUDPPing : IReturn<StartUDPPingResult>;
