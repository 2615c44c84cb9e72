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

/// <summary>Something that was made of content. It may be given up once nobody else has it, and is the same object until then.</summary>
internal sealed class Kept(EngineObject made)
{
    /// <summary>
    /// Players go to a fight and back: what the screen before this one needed is likely to be needed soon. Each change of scenes counts
    /// twice, when the next one begins to load and when it is there.
    /// </summary>
    public const int SparedFor = 3;

    /// <summary>Pixels. A picture of a whole screen takes as much room as a hundred others, and is read in a twentieth of a second.</summary>
    private const int Large = 1 << 20;

    private readonly WeakReference<EngineObject> weak = new(made);
    private volatile EngineObject? held = made;
    private volatile int age;

    /// <summary>Null when it was given up.</summary>
    public EngineObject? Ask()
    {
        age = 0;
        return held ?? (weak.TryGetTarget(out var found) ? held = found : null);
    }

    /// <summary>From now on the others decide whether it stays.</summary>
    /// <param name="spared">So many times it stays although nobody has asked for it meanwhile, unless it is a large picture.</param>
    public void Loosen(int spared)
    {
        if (++age > spared || (held as Texture ?? (held as Sprite)?.Texture) is { } picture && picture.Width * picture.Height > Large)
            held = null;
    }

    /// <summary>False when nobody else had it.</summary>
    public bool Tighten()
    {
        if (held is null && weak.TryGetTarget(out var found))
            held = found;
        return held is not null;
    }
}
