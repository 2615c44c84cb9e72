namespace Engine;

/// <summary>The clock of a world. It only moves when the world is stepped.</summary>
public sealed class GameTime
{
    private int frame;

    /// <summary>Seconds since the last frame, times <see cref="Scale"/>.</summary>
    public float Delta { get; private set; }

    public float UnscaledDelta { get; private set; }

    /// <summary>Scaled seconds since the world began.</summary>
    public double Now { get; private set; }

    public double UnscaledNow { get; private set; }

    /// <summary>How fast the game's time runs; 0 holds it.</summary>
    public float Scale
    {
        get;
        set => field = MathF.Max(0, value);
    } = 1;

    /// <summary>Seconds of a fixed step.</summary>
    public float FixedDelta { get; set; } = 0.02f;

    /// <summary>Frames since the world began; other threads may read it.</summary>
    public int Frame => Volatile.Read(ref frame);

    /// <summary>Frames a second that the window aims at; below 1 it follows the display.</summary>
    public int TargetFrameRate { get; set; } = 60;

    /// <summary>The real time, for budgets and dates. Tests put their own clock here.</summary>
    public TimeProvider Clock { get; set; } = TimeProvider.System;

    internal void Advance(float delta)
    {
        UnscaledDelta = delta;
        Delta = delta * Scale;
        UnscaledNow += UnscaledDelta;
        Now += Delta;
        Volatile.Write(ref frame, frame + 1);
    }
}
