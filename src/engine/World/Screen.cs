namespace Engine;

/// <summary>The picture that the world is drawn for, in pixels. The window sets it; without one it stays as it was set.</summary>
public sealed class Screen
{
    public int Width { get; private set; } = 1920;
    public int Height { get; private set; } = 1080;
    public float Dpi { get; set; } = 96;

    /// <summary>How finely edges are drawn: 2, 4 or 8 colours for a pixel, as far as the graphics card can; 1 for none.</summary>
    public int Samples { get; set; } = 1;

    public event Action? Resized;

    /// <summary>The window saves its next picture for whoever asks with <see cref="Capture"/>.</summary>
    public event Action<string>? CaptureWanted;

    /// <summary>Saves the next picture that is shown, as a PNG. Nothing happens where nothing is drawn.</summary>
    public void Capture(string file) => EngineConsole.Guard(CaptureWanted, file);

    /// <summary>A minimised window has no size: the last one stays.</summary>
    public void Resize(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width == Width && height == Height))
            return;
        (Width, Height) = (width, height);
        EngineConsole.Guard(Resized);
    }
}
