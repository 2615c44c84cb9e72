namespace MLib;

public static class ETSimpleUtils
{
    /// <summary>In seconds; 0 for no timer.</summary>
    public static double Double(this ExeTimerSimple? ets) => ets?.Elapsed.TotalSeconds ?? 0;
}
