namespace KXFrameWork.Net;

/// <summary>Remembers how large datagrams may be, from one start of the program to the next.</summary>
public static class KXUDPPingHelperConfig
{
    public static Action<int>? SaveLastMTU { get; set; }

    /// <summary>Gets what to return when nothing is remembered.</summary>
    public static Func<int, int>? LoadLastMTU { get; set; }
}
