namespace Engine;

/// <summary>How a change spreads over its time.</summary>
public enum Ease
{
    /// <summary>Fast at first, then slowing down: what most things on the screen do.</summary>
    Out,
    In,
    InOut,
    Linear,
    /// <summary>Nearly all of it at once: strikes.</summary>
    Snap,
    /// <summary>Goes a little too far and returns.</summary>
    OutBack,
    /// <summary>Swings around its goal.</summary>
    OutElastic,
}

public static class Easing
{
    /// <summary>The share of the way that is done at <paramref name="t"/> of the time, 0 to 1.</summary>
    public static float At(this Ease ease, float t)
    {
        var left = 1 - t;
        return ease switch
        {
            Ease.Out => 1 - left * left,
            Ease.In => t * t,
            Ease.InOut => t < 0.5f ? 2 * t * t : 1 - 2 * left * left,
            Ease.Snap => 1 - left * left * left * left,
            Ease.OutBack => 1 - left * left * (2.70158f * left - 1.70158f),
            Ease.OutElastic when t is > 0 and < 1 => 1 + MathF.Pow(2, -10 * t) * MathF.Sin((10 * t - 0.75f) * MathF.Tau / 3),
            _ => t,
        };
    }
}
