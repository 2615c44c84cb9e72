namespace KXFrameWork.Net;

/// <summary>While the other end takes nothing, asks it again and again, ever more seldom.</summary>
internal sealed class WindowProbe
{
    private const uint FirstWait = 7_000;
    private const uint LongestWait = 120_000;

    private uint wait;

    public uint Next { get; private set; } = KCPLib.Never;

    /// <summary>True when it is time to ask.</summary>
    public bool IsDue(uint remoteWindow, uint now)
    {
        if (remoteWindow != 0)
        {
            (wait, Next) = (0, KCPLib.Never);
            return false;
        }
        if (wait == 0)
            wait = FirstWait;
        else if ((int)(now - Next) >= 0)
        {
            wait = Math.Min(wait + wait / 2, LongestWait);
            Next = now + wait;
            return true;
        }
        else
            return false;
        Next = now + wait;
        return false;
    }
}
