using Xunit;

namespace Engine.Desktop.Tests;

/// <summary>Draws, so it is left out on a developer's machine without OpenGL.</summary>
public sealed class GraphicsFactAttribute : FactAttribute
{
    private static readonly string advice = Environment.GetEnvironmentVariable("CI") is null ? MissingLibraries.Advice(forDisplay: false) : "";

    public GraphicsFactAttribute() => Skip = advice.Length > 0 ? $"OpenGL is missing{advice}" : null;
}
