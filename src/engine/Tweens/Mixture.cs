namespace Engine;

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
