/*
 * Samples the managed heap without forcing a collection, so uncollected garbage counts.
 */
namespace KXFrameWork.Common;

/// <summary>The runtime's objects.</summary>
public sealed class KXMemTracer(float seconds) : AbstractMemTracer(seconds)
{
    protected override float GetValue(bool cached) => GC.GetTotalMemory(false);
}
