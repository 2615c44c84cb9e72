namespace QinglanValley.Tests;

/// <summary>A world with the game's content, stepped by hand.</summary>
public class GameWorld : IDisposable
{
    public GameWorld() : this(new()) => World.OpenPackedContent();

    protected GameWorld(World world) => World = world;

    public World World { get; }

    /// <summary>Lets so many seconds of the game pass, which takes far less.</summary>
    public void Wait(float seconds)
    {
        for (var left = seconds; left > 0; left -= 1 / 60f)
            Step();
    }

    public virtual void Dispose()
    {
        World.Dispose();
        // Nobody of this world listens in the next one.
        GameEventManager.Instance.Clear();
        GC.SuppressFinalize(this);
    }

    protected virtual void Step() => World.Step();
}
