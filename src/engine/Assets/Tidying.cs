namespace Engine;

/// <summary>
/// Gives up unused assets while one scene lasts: windows come and go in it by the dozen, and each brings pictures of its own.
/// It is time whenever they take clearly more room than they did. Nobody waits for it.
/// </summary>
internal sealed class Tidying : WorldSystem
{
    private const long Much = 24 << 20;

    private long least;

    public override Stage Stage => Stage.EndOfFrame;

    public override void Step()
    {
        var used = GraphicsMemory.Used;
        least = Math.Min(least, used);
        if (used < least + Much)
            return;
        least = used;
        World.Assets.ReleaseLater();
    }
}
