namespace KXFrameWork.Common;

public static class CurrentMemHolder
{
    /// <summary>The process's own memory in megabytes when it was last measured, 0 until then.</summary>
    public static float Value { get; set; }
}
