namespace Engine;

/// <summary>What a routine yields to wait for time or for a point of the frame.</summary>
public sealed class Wait
{
    private Wait(float seconds, bool unscaled) => (Seconds, IsUnscaled) = (seconds, unscaled);

    public static Wait EndOfFrame { get; } = new(0, true);
    public static Wait FixedStep { get; } = new(0, true);

    public static Wait For(float seconds) => new(seconds, false);
    public static Wait Unscaled(float seconds) => new(seconds, true);

    internal float Seconds { get; }
    internal bool IsUnscaled { get; }
}
