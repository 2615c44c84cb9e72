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

/// <summary>How two values of a kind are mixed. Shares below 0 or above 1 go beyond them.</summary>
internal static class Mixture<T>
{
    internal static readonly Func<T, T, float, T> Mix = (Func<T, T, float, T>)Find();

    private static Delegate Find()
    {
        if (typeof(T) == typeof(float))
            return (float a, float b, float t) => a + (b - a) * t;
        if (typeof(T) == typeof(Vector2))
            return (Vector2 a, Vector2 b, float t) => a + (b - a) * t;
        if (typeof(T) == typeof(Vector3))
            return (Vector3 a, Vector3 b, float t) => a + (b - a) * t;
        if (typeof(T) == typeof(Quaternion))
            return (Quaternion a, Quaternion b, float t) => Quaternion.Slerp(a, b, t);
        if (typeof(T) == typeof(Color))
            return (Color a, Color b, float t) => Color.Lerp(a, b, t);
        throw new NotSupportedException($"There is no way to mix two {typeof(T).Name}");
    }
}
