/*
 * Writes application messages and raw datagrams to two trace logs. Both methods test the logger's
 * level before IsTraced, because that may run the caller's NeedTraceFunc, and format nothing
 * unless both agree.
 */
namespace KXFrameWork.Net;

// A line for everything that goes over the link, when somebody looks for a fault and has these logs on.
partial class KCPClient
{
    /// <summary>
    /// Read once when the class is initialised; a later change of the option has no effect.
    /// </summary>
    private static readonly bool all = KXRuntimeOptions.Has("TraceMe_KCPClient");

    /// <summary>
    /// Without a NeedTraceFunc the call gives null, which counts as no.
    /// </summary>
    private bool IsTraced => all || KCPClientFactory.NeedTraceFunc?.Invoke(this) == true;

    private void Trace(AppDataDir direction, ReadOnlySpan<byte> message)
    {
        if (!KCPClientLoggers.Messages.IsTraceEnabled || !IsTraced)
            return;
        var sent = direction == AppDataDir.SEND;
        KCPClientLoggers.Messages.Trace(
            "{0} {1}        C{2}[{3:D4}     app{4}_{5:X4} {6}",
            (KCPUpDataTypeTag)message[0], sent ? "→→" : "←←", DisplayName, message.Length - DataPackUtils.APP_DATA_OFFSET, sent ? 'C' : 'S',
            DataPackUtils.SequenceOf(message), KCPGlobalOptions.EnableAppDataHex ? KCPPackUtils.ToHex(message) : "");
    }

    private void TraceDatagram(string direction, ReadOnlySpan<byte> segments)
    {
        if (KCPClientLoggers.Datagrams.IsTraceEnabled && IsTraced)
            KCPClientLoggers.Datagrams.Trace(
                "{0} C{1}[{2:D4}] {3}", direction, DisplayName, segments.Length, KCPPackUtils.SplitKCPDownBuffer(segments));
    }
}
