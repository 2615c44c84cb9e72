namespace KXFrameWork.Basalt.Support;

/// <summary>Where a ping can be sent.</summary>
public sealed class StartUDPPingResult
{
    public int Slot { get; set; }
    public long Secret { get; set; }
    public long Alive { get; set; }
    public int Port { get; set; }
}
