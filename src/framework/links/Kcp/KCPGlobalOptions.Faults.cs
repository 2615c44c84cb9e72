using System.Runtime.CompilerServices;

namespace KXFrameWork.Net;

// For tests of what happens when something goes wrong: each is switched on, happens once to whichever link comes first, and is off again.
public static partial class KCPGlobalOptions
{
    private static readonly HashSet<string> armed = [];
    private static volatile bool anyArmed;

    public static bool SimuUdpSendExcetionClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuUdpReceiveExceptionClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPLibInputExceptionClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPLibUpdateExceptionClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPUpDataFormatErrorClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPUpDataTypeErrorClient { get => IsArmed(); set => Arm(value); }

    // The same on the other end.

    public static bool SimuUdpSendExceptionServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuUDPThreadExceptionServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPLibInputExceptionServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPLibUpdateExceptionServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPUpDataFormatErrorServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPUpDataTypeErrorServer { get => IsArmed(); set => Arm(value); }

    /// <summary>A server can't open its socket.</summary>
    public static bool SimuUDPCreateExceptionServer { get => IsArmed(); set => Arm(value); }

    /// <summary>A server can't make a place for a new client.</summary>
    public static bool SimuProcessNewSessionExceptionServer { get => IsArmed(); set => Arm(value); }

    /// <summary>A datagram gets lost between a server's socket and the client's place there.</summary>
    public static bool SimuDispatchThreadExceptionServer { get => IsArmed(); set => Arm(value); }

    // These last until they are switched off.

    /// <summary>A datagram that means nothing comes before each that does.</summary>
    public static bool SimuUdpTrashPacketClient { get; set; }

    /// <inheritdoc cref="SimuUdpTrashPacketClient"/>
    public static bool SimuUdpTrashPacketServer { get; set; }

    /// <summary>Warns even of what is usual, such as clients that are gone.</summary>
    public static bool WarnEverySocketExceptionServer { get; set; }

    /// <summary>True once, when that fault was wanted.</summary>
    /// <param name="fault">The name of its switch.</param>
    internal static bool Happens(string fault)
    {
        if (!anyArmed)
            return false;
        lock (armed)
        {
            var happens = armed.Remove(fault);
            anyArmed = armed.Count > 0;
            return happens;
        }
    }

    /// <inheritdoc cref="Happens"/>
    internal static void Fail(string fault)
    {
        if (Happens(fault))
            throw new InvalidOperationException("模拟错误 " + fault);
    }

    private static bool IsArmed([CallerMemberName] string fault = "")
    {
        lock (armed)
            return armed.Contains(fault);
    }

    private static void Arm(bool on, [CallerMemberName] string fault = "")
    {
        lock (armed)
        {
            if (on)
                armed.Add(fault);
            else
                armed.Remove(fault);
            anyArmed = armed.Count > 0;
        }
    }
}
