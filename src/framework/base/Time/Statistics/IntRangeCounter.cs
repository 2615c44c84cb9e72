using System.Text;

namespace MLib;

public sealed class IntRangeCounter(int circularQueueSize, bool stopOnOverFlow)
    : AbstractRangeCounter<int>(circularQueueSize, stopOnOverFlow)
{
    protected override void DoWork(StringBuilder sb, List<int> samples, int[] ranges, int maxCount) =>
        SimpleRangeCounter.DoWork(sb, samples, ranges, maxCount);
}
