namespace KXFrameWork.Common;

/// <summary>The device's memory, from whoever can read it here.</summary>
public static class PhoneMemUtils
{
    public static bool Disabled { get; set; }

    /// <summary>Texts are made without being forced.</summary>
    public static bool ComplexStringAlways { get; set; } = KXRuntimeOptions.Has("Mem_ComplexStringAlways", false);

    /// <summary>Whether there are no figures.</summary>
    public static bool Dummy => Reader is null;

    public static PhoneMemInfo FirstReult => Reader?.FirstReult ?? PhoneMemInfo.Empty;

    private static AbstractMemUtils? Reader => Disabled ? null : Solo<AbstractMemUtils>.One;

    public static PhoneMemInfo GetUsedMemComplex() => Reader?.GetUsedMemComplex() ?? PhoneMemInfo.Empty;

    /// <inheritdoc cref="AbstractMemUtils.GetUsedMemComplexCached"/>
    public static PhoneMemInfo GetUsedMemComplexCached(double ms) => Reader?.GetUsedMemComplexCached(ms) ?? PhoneMemInfo.Empty;

    /// <summary>In megabytes.</summary>
    public static bool GetUsedMemComplexMB(out float privateDirty, out float sharedDirty, out float free, out string msg)
    {
        var info = GetUsedMemComplex();
        privateDirty = AbstractMemUtils.MB(info.PrivateDirty);
        sharedDirty = AbstractMemUtils.MB(info.SharedDirty);
        free = AbstractMemUtils.MB(info.FreeSys);
        msg = info.Msg ?? "NA";
        return info.Success;
    }

    /// <summary>A short text for logs. Reading costs milliseconds, so only those who force it get figures.</summary>
    public static string GetUsedMemComplexString(bool forced, bool nodiff)
    {
        if (Reader is not { } reader)
            return "NA";
        if (forced || ComplexStringAlways)
            return reader.GetUsedMemComplexString(nodiff);
        MWDevHelper.WarnOnce("[系统内存字符串获取]  被禁用");
        return $"StrDisabled 调用{reader.CallSysFuncCount}次";
    }
}
