namespace Engine;

/// <summary>Shows a canvas to the cameras, among the other things of the world.</summary>
internal sealed class CanvasInWorld : Drawable
{
    protected internal override void Draw(Painter painter, Camera camera)
    {
        if (Get<Canvas>() is { Enabled: true } canvas)
            World.Canvases.DrawInWorld(canvas, painter);
    }
}
