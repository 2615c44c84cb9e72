namespace Engine;

/// <summary>Moves all tweens of a world once a frame.</summary>
public sealed class Tweens : WorldSystem
{
    private readonly List<(TweenRun Run, Tween Tween)> playing = [];

    /// <summary>The code that awaited tweens which have ended.</summary>
    internal readonly List<Action> Waiting = [];

    public override Stage Stage => Stage.Tweens;

    public override void Step()
    {
        // A tween that begins from here on moves in the next frame.
        var count = playing.Count;
        for (var i = 0; i < count; i++)
        {
            var (run, tween) = playing[i];
            if (!tween.IsPlaying)
                continue;
            try
            {
                run.Advance(World.Time);
            }
            catch (Exception e)
            {
                EngineConsole.Exception(e);
                tween.Stop();
            }
        }
        for (var i = 0; i < Waiting.Count; i++)
            EngineConsole.Guard(Waiting[i]);
        Waiting.Clear();
        playing.RemoveAll(static one => !one.Tween.IsPlaying);
    }

    /// <summary>Stops all tweens of one object or component where they are.</summary>
    public void Stop(object target)
    {
        for (var i = 0; i < playing.Count; i++)
        {
            if (playing[i].Tween.IsPlaying && playing[i].Run.Target == target)
                playing[i].Tween.Stop();
        }
    }

    /// <summary>Whether a tween has the place of <paramref name="it"/> in hand, be it only waiting to begin.</summary>
    internal bool AreMoving(Transform it)
    {
        foreach (var (run, tween) in playing)
        {
            if (run.Target == it && run.IsMoving && tween.IsPlaying)
                return true;
        }
        return false;
    }

    internal Tween Start(TweenRun run, object target, object property, float seconds)
    {
        for (var i = 0; i < playing.Count; i++)
        {
            if (playing[i].Tween.IsPlaying && playing[i].Run.Target == target && playing[i].Run.Property == property)
                playing[i].Tween.Stop();
        }
        run.Start(this, target, property, seconds);
        var tween = new Tween(run);
        playing.Add((run, tween));
        return tween;
    }
}
