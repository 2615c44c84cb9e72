/*
 * Pairs two separate counters, so that each direction is totalled apart.
 */
namespace KXFrameWork.Net;

public sealed class SRDataSizeCounter
{
    public DataSizeCounter Send { get; set; } = new();
    public DataSizeCounter Recv { get; set; } = new();
}
