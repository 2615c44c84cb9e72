namespace MLib;

public static class HighResolutionTimerDefaultConfig
{
    /// <summary>Asks for the 1 ms tick. The composition root sets it before linking; the delays need the tick.</summary>
    public static bool Enable { get; set; }
}
