namespace KXFrameWork.Net;

/// <summary>What an engine sent and got besides the messages themselves.</summary>
public sealed class SegmentCounters
{
    private readonly int[] transmissions = new int[5];

    /// <summary>Segments without data.</summary>
    public SRDataSizeCounter CmdHead { get; } = new();

    public SRDataSizeCounter PayloadHead { get; } = new();

    /// <summary>Data that was sent again.</summary>
    public SRDataSizeCounter PayloadRe { get; } = new();

    /// <summary>How many segments left for the first, second, third and fourth time; the last counts all later ones.</summary>
    public ReadOnlySpan<int> Transmissions => transmissions;

    /// <summary>The most that one segment needed.</summary>
    public int MostTransmissions { get; private set; }

    internal void Sent(in SegmentHeader header, int transmission)
    {
        Count(header, (header.IsData ? PayloadHead : CmdHead).Send, PayloadRe.Send);
        if (transmission == 0)
            return;
        transmissions[Math.Min(transmission, transmissions.Length) - 1]++;
        MostTransmissions = Math.Max(MostTransmissions, transmission);
    }

    internal void Received(in SegmentHeader header) => Count(header, (header.IsData ? PayloadHead : CmdHead).Recv, PayloadRe.Recv);

    private static void Count(in SegmentHeader header, DataSizeCounter heads, DataSizeCounter again)
    {
        heads.LastSize = SegmentHeader.Size;
        if (header.Command == SegmentCommand.REPUSH)
            again.LastSize = header.Length;
    }
}
