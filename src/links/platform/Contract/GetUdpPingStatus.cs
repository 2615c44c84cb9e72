/*
 * Request without parameters that is answered with a UDPPingStatus.
 */
namespace KXFrameWork.Basalt;

[PlatformRoute("/udppingstatus")]
public sealed class GetUdpPingStatus : IReturn<UDPPingStatus>;
