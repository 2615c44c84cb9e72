using SelfTests.Runner;

namespace Demos.Tests;

/// <summary>A world with the game's content, for one demo. The tests take turns: they share the log.</summary>
[Collection(nameof(DemoWorld))]
public abstract class DemoWorld : IDisposable
{
    private readonly List<string> lines = [];

    protected DemoWorld()
    {
        Setup.Begin();
        World = new();
        World.OpenPackedContent();
        Log.Instance.Written += Take;
        EngineConsole.Written += Take;
    }

    protected World World { get; }

    /// <summary>What was logged, without the names of loggers.</summary>
    protected List<string> Lines
    {
        get
        {
            lock (lines)
                return [.. lines];
        }
    }

    /// <summary>Frames in real time, as the room lives in it.</summary>
    protected void Until(Func<bool> condition)
    {
        for (var start = Environment.TickCount64; !condition(); Thread.Sleep(5))
        {
            Assert.True(Environment.TickCount64 - start < 60_000, "It never happened:\n" + string.Join('\n', Lines));
            World.Step();
        }
    }

    public void Dispose()
    {
        Log.Instance.Written -= Take;
        EngineConsole.Written -= Take;
        World.Dispose();
        GC.SuppressFinalize(this);
    }

    private void Take(LineKind kind, string text, string? stack) => Take(text + stack);

    private void Take(string line)
    {
        lock (lines)
            lines.Add(line);
    }
}
