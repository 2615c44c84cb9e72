namespace Engine;

/// <summary>How the colours of one thing in the world are changed.</summary>
public sealed class Material
{
    /// <summary>Free words that tell the things apart that code wants to tint.</summary>
    public string Shader { get; set; } = "";

    /// <summary>Multiplies the colours: (2, 2, 2) is twice as bright, which is how somebody looks who is struck.</summary>
    public Color BaseColor { get; set; } = Color.White;

    /// <summary>Things with a higher number are drawn later, wherever they stand.</summary>
    public int Queue { get; set; } = 3000;

    internal Shade Change(Shade shade) => shade with { Light = shade.Light * BaseColor.WithAlpha(Math.Clamp(BaseColor.a, 0, 1)) };
}
