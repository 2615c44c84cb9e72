using System.Globalization;

namespace KXFrameWork.Common;

/// <summary>Asks the system for the device's memory. All readings share one record.</summary>
public abstract class AbstractMemUtils
{
    private DateTime lastUpdate = DateTime.MinValue;

    public PhoneMemInfo LastResult { get; } = new() { Msg = "NA" };

    /// <summary>What growth is counted from.</summary>
    public PhoneMemInfo FirstReult { get; private set; } = new();

    public int CallSysFuncCount { get; protected set; }
    protected virtual bool SupportEditor => false;

    /// <summary>Fills <see cref="LastResult"/> and counts the call.</summary>
    protected virtual void GetUsedMemComplexInner() { }

    public PhoneMemInfo GetUsedMemComplex()
    {
        if (PhoneMemUtils.Disabled)
        {
            MWDevHelper.WarnOnce("[系统内存获取]  被禁用");
            Fail("Disabled");
        }
        else if (KXEngineEnv.IsEditor && !SupportEditor)
        {
            Fail("NA_IN_Editor");
        }
        else
        {
            GetUsedMemComplexInner();
            if (CallSysFuncCount == 1)
                FirstReult = LastResult.Copy();
        }
        lastUpdate = DateTime.UtcNow;
        LastResult.LastUpdateTicks = lastUpdate.Ticks;
        return LastResult;
    }

    /// <summary>A reading that is younger than so many milliseconds will do.</summary>
    public PhoneMemInfo GetUsedMemComplexCached(double ms) =>
        (DateTime.UtcNow - lastUpdate).TotalMilliseconds < ms ? LastResult : GetUsedMemComplex();

    /// <param name="nodiff">Leaves out how much changed since the first reading.</param>
    public string GetUsedMemComplexString(bool nodiff)
    {
        if (KXEngineEnv.IsEditor && !SupportEditor)
            return "NA_IN_Editor";
        var start = SharedG.TS;
        var now = GetUsedMemComplex();
        if (!now.Success)
            return now.Msg!;
        var (used, free) = (MB(now.PrivateDirty + now.SharedDirty), MB(now.FreeSys));
        var call = string.Create(CultureInfo.InvariantCulture, $"第{CallSysFuncCount}次 {(int)SharedG.SinceMS(start)}MS");
        return nodiff
            ? string.Create(CultureInfo.InvariantCulture, $"用{used:0.0}M 余{free:0.0}M {call}")
            : string.Create(CultureInfo.InvariantCulture,
                $"用{used:0.0}M 余{free:0.0}M, 用增{MB(now.PrivateDirty - FirstReult.PrivateDirty):0.0} 余增{MB(FirstReult.FreeSys - now.FreeSys):0.0} {call}");
    }

    protected void Fail(string why) => (LastResult.Success, LastResult.Msg) = (false, why);

    protected void Succeed(float privateDirty, float sharedDirty, float free)
    {
        (LastResult.PrivateDirty, LastResult.SharedDirty, LastResult.FreeSys) = (privateDirty, sharedDirty, free);
        (LastResult.Success, LastResult.Msg) = (true, "success");
        CurrentMemHolder.Value = MB(privateDirty);
    }

    internal static float MB(float bytes) => bytes / 1024 / 1024;
}
