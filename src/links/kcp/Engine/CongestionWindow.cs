/*
 * Keeps the window in segments and, next to it, in bytes, which lets it grow by fractions of a
 * segment. Growth is quick below threshold and slow from there on; Sent sets both anew after
 * losses.
 */
namespace KXFrameWork.Net;

/// <summary>How many segments may be under way: more with each acknowledgement, fewer when segments get lost.</summary>
internal sealed class CongestionWindow
{
    private const uint LeastThreshold = 2;

    private uint threshold = LeastThreshold;
    private uint bytes;

    /// <summary>Never none, or nothing could change it any more.</summary>
    public uint Segments { get; private set; } = 1;

    public void Acknowledged(uint remoteWindow, uint segmentSize)
    {
        if (Segments >= remoteWindow)
            return;
        if (Segments < threshold)
        {
            Segments++;
            bytes += segmentSize;
        }
        else
        {
            // With segments of 1000, 2 Segments and 2000 bytes, two acknowledgements give 2562 and
            // 3014, and the second makes it 3. The maximum keeps the divisor from being 0.
            bytes = Math.Max(bytes, segmentSize);
            bytes += segmentSize * segmentSize / bytes + segmentSize / 16;
            if ((Segments + 1) * segmentSize <= bytes)
                Segments++;
        }
        if (Segments > remoteWindow)
            Set(Math.Max(remoteWindow, 1), segmentSize);
    }

    public void Sent(bool resentEarly, bool lost, uint underWay, uint fastResend, uint segmentSize)
    {
        if (resentEarly)
        {
            threshold = Math.Max(underWay / 2, LeastThreshold);
            Set(threshold + fastResend, segmentSize);
        }
        // Comes second, so a loss wins over an early resend: underWay 20 and fastResend 2 give 12,
        // then lost brings the window to 1 and threshold to 6.
        if (lost)
        {
            threshold = Math.Max(Segments / 2, LeastThreshold);
            Set(1, segmentSize);
        }
    }

    private void Set(uint segments, uint segmentSize) => (Segments, bytes) = (segments, segments * segmentSize);
}
