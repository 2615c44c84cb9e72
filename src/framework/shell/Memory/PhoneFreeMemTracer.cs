/*
 * Tracks the device's free memory, so Min holds the tightest moment sampled, not the best.
 */
namespace KXFrameWork.Common;

/// <summary>What the device has left.</summary>
public sealed class PhoneFreeMemTracer : AbstractMemTracer
{
    protected override float GetValue(bool cached) =>
        (cached ? PhoneMemUtils.GetUsedMemComplexCached(Seconds * 1000) : PhoneMemUtils.GetUsedMemComplex()).FreeSys;
}
