namespace KXFrameWork.Net;

public enum KCPDataDirection
{
    SEND = 0,
    RECEIVE = 1,

    /// <summary>One of <see cref="KCPSigals"/>.</summary>
    SIGNAL = 2,
}
