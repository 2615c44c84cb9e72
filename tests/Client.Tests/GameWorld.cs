using Engine;

// There is one event bus in a process, and one player.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace QinglanValley.Tests;

/// <summary>A world with the game's content, stepped by hand.</summary>
public sealed class GameWorld : IDisposable
{
    public World World { get; } = new();

    public GameWorld() => World.OpenPackedContent();

    public void Wait(float seconds)
    {
        for (var left = seconds; left > 0; left -= 1 / 60f)
            World.Step();
    }

    public void Dispose() => World.Dispose();
}
