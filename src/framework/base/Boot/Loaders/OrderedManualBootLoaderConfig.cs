namespace KXFrameWork.Common;

public static class OrderedManualBootLoaderConfig
{
    /// <summary>Runs before the first step, as the last chance to add some.</summary>
    public static Action? ExtraLink { get; set; }
}
