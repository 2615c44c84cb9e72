// The system's event queue is one for the whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Engine.Desktop.Tests;

/// <summary>A world in a window of 64 x 32 pixels that nobody sees.</summary>
public abstract class OffscreenTest : IDisposable
{
    protected OffscreenTest()
    {
        World = new World();
        Window = GameWindow.Offscreen(World, 64, 32);
    }

    protected World World { get; }
    protected Painter Frame => World.System<Renderer>().Painter;
    protected GameWindow Window { get; }

    /// <summary>Draws and gives the colour at a point, counted from the top left, as "#RGB": drivers round in their own ways.</summary>
    protected Func<int, int, string> Draw(Action<Painter> paint)
    {
        Frame.Begin();
        paint(Frame);
        Window.Graphics.Draw(Frame);
        var pixels = Window.Graphics.ReadScreen();
        return (x, y) => "#" + string.Concat(pixels.Skip((y * 64 + x) * 4).Take(3).Select(channel => $"{(channel + 8) / 17:X1}"));
    }

    public void Dispose()
    {
        Window.Dispose();
        World.Dispose();
        GC.SuppressFinalize(this);
    }
}
