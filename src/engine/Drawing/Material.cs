namespace Engine;

/// <summary>How the colours of one thing in the world are changed.</summary>
public sealed class Material
{
    /// <summary>Free words that tell the things apart that code wants to tint.</summary>
    public string Shader { get; set; } = "";

    /// <summary>Multiplies the colours. What goes beyond 1 whitens them: (2, 2, 2) is a white silhouette.</summary>
    public Color BaseColor { get; set; } = Color.White;

    /// <summary>Things with a higher number are drawn later, wherever they stand.</summary>
    public int Queue { get; set; } = 3000;

    internal Shade Change(Shade shade)
    {
        var c = BaseColor;
        var beyond = Math.Clamp(MathF.Max(c.r, MathF.Max(c.g, c.b)) - 1, 0, 1);
        var light = shade.Light * new Color(MathF.Min(c.r, 1), MathF.Min(c.g, 1), MathF.Min(c.b, 1), Math.Clamp(c.a, 0, 1));
        return (shade with { Light = light }).Under(Color.White.WithAlpha(beyond));
    }
}
