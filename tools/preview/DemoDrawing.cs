using Engine;

namespace Preview;

/// <summary>Lets the demo paint each frame.</summary>
internal sealed class DemoDrawing : WorldSystem
{
    public override Stage Stage => Stage.Draw;
    public Painter Painter { get; } = new();
    public Demo? Demo { get; set; }

    public override void Step()
    {
        Painter.Begin();
        Painter.BeginPass(null, World.Screen.Width, World.Screen.Height, Color.Parse("#F6EEDD"));
        Demo?.Paint(World, Painter);
    }
}
