namespace Engine;

/// <summary>The light of a scene: it colours everything that cameras see, but for what shines by itself.</summary>
public sealed class Light : Component, IColored
{
    public Color Color { get; set; } = Color.White;

    protected internal override void OnEnabled() => World.System<Renderer>().Light = this;
}

/// <summary>Hides what is far away.</summary>
public sealed class Mist : Component, IColored
{
    public Color Color { get; set; } = Color.White;

    /// <summary>The depth at which it begins.</summary>
    public float From { get; set; } = 20;

    /// <summary>The depth at which nothing else is left.</summary>
    public float To { get; set; } = 80;

    internal Color At(float depth) => Color.WithAlpha(MathF.Pow(Math.Clamp((depth - From) / (To - From), 0, 1), 0.8f) * Color.a);

    protected internal override void OnEnabled() => World.System<Renderer>().Mist = this;
}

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
