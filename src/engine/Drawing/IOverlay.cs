namespace Engine;

/// <summary>A picture over what the cameras see, such as a canvas. Give it to the <see cref="Renderer"/>.</summary>
public interface IOverlay
{
    /// <summary>Higher ones lie on top.</summary>
    int Order { get; }

    /// <summary>Draws with coordinates in pixels of the screen, from its bottom left, unless it sets another camera.</summary>
    void Draw(Painter painter);
}
