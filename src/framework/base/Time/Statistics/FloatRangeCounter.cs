using System.Text;

namespace MLib;

public sealed class FloatRangeCounter(int circularQueueSize, bool stopOnOverFlow)
    : AbstractRangeCounter<float>(circularQueueSize, stopOnOverFlow)
{
    protected override void DoWork(StringBuilder sb, List<float> samples, float[] ranges, int maxCount) =>
        SimpleRangeCounter.DoWork(sb, samples, ranges, maxCount);
}
