namespace Engine;

/// <summary>What light and air make of colours: they are multiplied by <paramref name="Light"/>, then covered by <paramref name="Veil"/>, as far as that is opaque.</summary>
public readonly record struct Shade(Color Light, Color Veil)
{
    public static Shade None => new(Color.White, default);

    /// <summary>For what shines by itself: no light changes it, and it fades in the mist.</summary>
    public Shade OfLamp => new(Color.White.WithAlpha(Light.a * (1 - Veil.a)), default);

    public Color Of(Color color) => Color.Lerp(color * Light, Veil.WithAlpha(color.a * Light.a), Veil.a);

    /// <summary>This shade with another veil on top.</summary>
    public Shade Under(Color veil)
    {
        var alpha = 1 - (1 - Veil.a) * (1 - veil.a);
        return alpha == 0 ? this : new(Light, Color.Lerp(Veil, veil, veil.a / alpha).WithAlpha(alpha));
    }
}
