/*
 * Asks for the state of the UDP ping service, without any members.
 */
namespace KXFrameWork.Basalt.Support;

[PlatformRoute("/udppingstatus")]
public sealed class GetUdpPingStatus : IReturn<UDPPingStatus>;
