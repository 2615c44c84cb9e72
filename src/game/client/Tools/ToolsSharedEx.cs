namespace K7.BattleSystem.BasePojo;

/// <summary>Where time begins, and dice that like low numbers.</summary>
public static class ToolsSharedEx
{
    /// <summary>In ticks.</summary>
    public const long UnixEpoch = 621_355_968_000_000_000;

    public static readonly DateTime UnixEpochDateTime = new(UnixEpoch);

    /// <summary>Three of four fall into the lower half.</summary>
    public static double GetImbalancedRandom(double a, double b)
    {
        var (low, high) = (Math.Min(a, b), Math.Max(a, b));
        var width = high - low;
        var r = ToolsShared.GetRandom(low, low + 4 * width);
        r = r <= low + 3 * width ? low + (r - low) / 6 : r - 3 * width;
        return Math.Clamp(r, low, high);
    }

    /// <inheritdoc cref="GetImbalancedRandom"/>
    public static int GetImbalancedRandomInt(int a, int b)
    {
        var (low, high) = (Math.Min(a, b), Math.Max(a, b));
        return Math.Min((int)GetImbalancedRandom(low, high + 1.0), high);
    }
}
