namespace Engine;

/// <summary>What one unit of a canvas is.</summary>
public enum CanvasMode
{
    /// <summary>The screen is about 1920 x 1080 units large, whatever its pixels.</summary>
    Scaled,
    /// <summary>A pixel, with the origin at the bottom left: for what follows things of the world.</summary>
    Pixels,
    /// <summary>A unit of the world, in which the canvas stands: cameras see it.</summary>
    World,
}
