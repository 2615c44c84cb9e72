namespace KXFrameWork.Common;

public static class ALiCloudLogTargetV1Config
{
    /// <summary>Tells the console of each batch that was sent or wasn't.</summary>
    public static bool InternalLogUsingMini { get; set; } = KXRuntimeOptions.Has("AliLogInnerMini", false);

    /// <summary>Gets the text of the last failure.</summary>
    public static string? PostExceptionFile { get; set; }

    /// <summary>Keeps <see cref="ALiCloudLogTargetV1Raw.History"/>.</summary>
    public static bool EnableWriteLog { get; set; }

    /// <summary>Records wait.</summary>
    public static bool Suspended { get; set; }

    /// <summary>Lines are dropped.</summary>
    public static bool Fake { get; set; } = KXRuntimeOptions.Has("AliLogFake", false);
}
