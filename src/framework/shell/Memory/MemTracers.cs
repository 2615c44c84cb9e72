/*
 * Samples a memory figure at an interval and keeps its extremes. The base constructor starts Watch
 * as a routine, which calls ForceUpdate; that asks the subclass's GetValue and widens Min and Max.
 * Callers may also use ForceUpdate between samples. Dispose stops the routine but leaves the
 * extremes readable. The two phone tracers can share one reading through PhoneMemUtils.
 */
using System.Collections;

namespace KXFrameWork.Common;

/// <summary>Looks at one figure again and again and keeps its least and its greatest value, in bytes.</summary>
public abstract class AbstractMemTracer : IDisposable
{
    private Routine? routine;

    protected AbstractMemTracer(float seconds)
    {
        Seconds = seconds;
        if (AbstractMemTracerConfig.Disabled)
        {
            MWDevHelper.WarnOnce("MemTracer 被禁用");
            return;
        }
        (Max, Min) = (long.MinValue, long.MaxValue);
        routine = KXActionMB.Instance.StartRoutine(Watch());
    }

    protected AbstractMemTracer() : this(AbstractMemTracerConfig.DefaultRefreshSeconds) { }

    protected float Seconds { get; }
    public float Max { get; private set; }
    public float Min { get; private set; }
    public float MaxM => AbstractMemUtils.MB(Max);
    public float MinM => AbstractMemUtils.MB(Min);
    public float Delta => Max - Min;
    public float DeltaM => MaxM - MinM;

    /// <param name="cached">A value from the last interval will do.</param>
    public void ForceUpdate(bool cached)
    {
        if (AbstractMemTracerConfig.Disabled)
            return;
        var value = GetValue(cached);
        (Max, Min) = (Math.Max(Max, value), Math.Min(Min, value));
    }

    public virtual void Dispose()
    {
        routine?.Stop();
        routine = null;
        GC.SuppressFinalize(this);
    }

    protected abstract float GetValue(bool cached);

    private IEnumerator Watch()
    {
        while (true)
        {
            ForceUpdate(true);
            yield return Wait.For(Seconds);
        }
    }
}

public static class AbstractMemTracerConfig
{
    /// <summary>
    /// Checked at construction and on each ForceUpdate, so setting it later leaves a running
    /// routine waiting and looping without sampling.
    /// </summary>
    public static bool Disabled { get; set; }
    public static float DefaultRefreshSeconds { get; set; } = 86400;
}

/// <summary>The runtime's objects.</summary>
public sealed class KXMemTracer(float seconds) : AbstractMemTracer(seconds)
{
    protected override float GetValue(bool cached) => GC.GetTotalMemory(false);
}

/// <summary>Textures on the graphics card.</summary>
public sealed class KXGFXMemTracer(float seconds) : AbstractMemTracer(seconds)
{
    protected override float GetValue(bool cached) => GraphicsMemory.Used;
}

/// <summary>What the process holds for itself.</summary>
public sealed class PhoneMemTracer : AbstractMemTracer
{
    /// <summary>
    /// Seconds * 1000 is the accepted age in milliseconds: with 2 seconds, a reading younger than
    /// 2000 ms is reused, even one taken for another tracer.
    /// </summary>
    protected override float GetValue(bool cached) =>
        (cached ? PhoneMemUtils.GetUsedMemComplexCached(Seconds * 1000) : PhoneMemUtils.GetUsedMemComplex()).PrivateDirty;
}

/// <summary>What the device has left.</summary>
public sealed class PhoneFreeMemTracer : AbstractMemTracer
{
    protected override float GetValue(bool cached) =>
        (cached ? PhoneMemUtils.GetUsedMemComplexCached(Seconds * 1000) : PhoneMemUtils.GetUsedMemComplex()).FreeSys;
}
