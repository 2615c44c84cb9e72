namespace KXFrameWork.Net;

/// <summary>What a link is asked to do, in a row with its data. They are known by identity, and nobody disposes them.</summary>
public static class KCPSigals
{
    public static readonly SmartBufferEx<KCPSBState> ReceiveFailSignal = Create();

    /// <summary>Close, when everything before it has been sent.</summary>
    public static readonly SmartBufferEx<KCPSBState> PoliteCloseSignal = Create();

    /// <summary>Close at once.</summary>
    public static readonly SmartBufferEx<KCPSBState> RuteCloseSignal = Create();

    private static SmartBufferEx<KCPSBState> Create() => new(new KCPSBState(KCPDataDirection.SIGNAL, AllocateMode.NOPOOL));
}
