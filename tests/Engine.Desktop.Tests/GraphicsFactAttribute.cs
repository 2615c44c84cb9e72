namespace Engine.Desktop.Tests;

/// <summary>Draws, so it is left out on a machine without OpenGL.</summary>
public sealed class GraphicsFactAttribute : FactAttribute
{
    private static readonly string advice = MissingLibraries.Advice(forDisplay: false);

    public GraphicsFactAttribute() => Skip = advice.Length > 0 ? $"OpenGL is missing{advice}" : null;
}
