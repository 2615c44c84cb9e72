namespace KXFrameWork.Common;

/// <summary>What the process holds for itself.</summary>
public sealed class PhoneMemTracer : AbstractMemTracer
{
    protected override float GetValue(bool cached) =>
        (cached ? PhoneMemUtils.GetUsedMemComplexCached(Seconds * 1000) : PhoneMemUtils.GetUsedMemComplex()).PrivateDirty;
}
