namespace Engine;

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
