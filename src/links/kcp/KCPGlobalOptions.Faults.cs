/*
 * Lets a test make a link's work fail on purpose. Setting a public switch arms a static flag, and
 * the internal member for the same fault asks Happens, which reports the flag and clears it in one
 * step. The flags belong to the whole process, so the first link that asks takes the fault.
 */
namespace KXFrameWork.Net;

// For tests of what happens when something goes wrong: each is switched on, happens once and is off again.
public static partial class KCPGlobalOptions
{
    private static bool udpSend, udpReceive, inputOfClient, inputOfServer, updateOfClient, updateOfServer, upDataFormat, upDataType;

    public static bool SimuUdpSendExcetionClient { get => udpSend; set => udpSend = value; }
    public static bool SimuUdpReceiveExceptionClient { get => udpReceive; set => udpReceive = value; }
    public static bool SimuKCPLibInputExceptionClient { get => inputOfClient; set => inputOfClient = value; }
    public static bool SimuKCPLibInputExceptionServer { get => inputOfServer; set => inputOfServer = value; }
    public static bool SimuKCPLibUpdateExceptionClient { get => updateOfClient; set => updateOfClient = value; }
    public static bool SimuKCPLibUpdateExceptionServer { get => updateOfServer; set => updateOfServer = value; }
    public static bool SimuKCPUpDataFormatErrorClient { get => upDataFormat; set => upDataFormat = value; }
    public static bool SimuKCPUpDataTypeErrorClient { get => upDataType; set => upDataType = value; }

    /// <summary>A datagram that means nothing comes before each that does, as long as this is on.</summary>
    public static bool SimuUdpTrashPacketClient { get; set; }

    internal static bool FailsToSend => Happens(ref udpSend);
    internal static bool FailsToReceive => Happens(ref udpReceive);
    internal static bool HasBadFormat => Happens(ref upDataFormat);
    internal static bool HasBadType => Happens(ref upDataType);

    /// <summary>
    /// The conditional ref passes the field itself, so Happens clears the flag of the chosen side;
    /// a copied value would leave it on.
    /// </summary>
    internal static void MaybeFailInput(bool client) => Throw(Happens(ref client ? ref inputOfClient : ref inputOfServer));
    internal static void MaybeFailUpdate(bool client) => Throw(Happens(ref client ? ref updateOfClient : ref updateOfServer));

    /// <summary>
    /// The read comes first so that a flag that is off, the usual case, costs no interlocked write.
    /// When several threads see it on, Exchange returns true to just one of them.
    /// </summary>
    private static bool Happens(ref bool fault) => Volatile.Read(ref fault) && Interlocked.Exchange(ref fault, false);

    private static void Throw(bool now)
    {
        if (now)
            throw new InvalidOperationException("模拟错误");
    }
}
