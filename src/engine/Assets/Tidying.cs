namespace Engine;

/// <summary>
/// Gives up unused assets while one scene lasts: windows come and go in it by the dozen, and each brings pictures of its own.
/// It is time whenever they take clearly more room than they did. Nobody waits for it. And a scene brings the portraits of all
/// who may speak in it: those that don't appear with it are read when they do.
/// </summary>
internal sealed class Tidying : WorldSystem
{
    private const long Much = 24 << 20;

    /// <summary>Frames after a load in which pictures may appear.</summary>
    private const int Patience = 120;

    private long least;
    private int frames, unseen;
    private string scene = "";

    public override Stage Stage => Stage.EndOfFrame;

    public override void Step()
    {
        if (World.Assets.IsPreparing)
        {
            (frames, unseen) = (0, 0);
        }
        else if (++frames % Patience == 0)
        {
            Texture.ForgetUnseen(unseen);
            unseen = Texture.Unseen;
            if (scene != World.Scenes.Active.Key)
            {
                // Only now has nobody anything of the scene before this one.
                scene = World.Scenes.Active.Key;
                World.Assets.ReleaseLater(recent: false);
            }
        }
        var used = GraphicsMemory.Used;
        least = Math.Min(least, used);
        if (used < least + Much)
            return;
        least = used;
        World.Assets.ReleaseLater();
    }
}
