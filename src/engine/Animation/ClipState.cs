namespace Engine;

/// <summary>A clip that plays. It stays in its last pose until something else plays.</summary>
public sealed class ClipState : AnimationState
{
    private readonly AnimationClip clip;
    private readonly Animator? animator;
    private TaskCompletionSource<bool>? finished;
    private bool moved, cameToEnd;

    internal ClipState(AnimationClip clip, Animator? animator = null) => (this.clip, this.animator) = (clip, animator);

    /// <summary>As the body has it that moves: one swings a blade for half a second, another draws a bow for a whole one.</summary>
    public AnimationClip Clip => animator?.Own(clip) ?? clip;

    /// <summary>Seconds from the start of the clip.</summary>
    public float Time { get; set; }

    /// <summary>0 at the start, 1 at the end.</summary>
    public float NormalizedTime
    {
        get => Clip.Length > 0 ? Time / Clip.Length : 1;
        set => Time = value * Clip.Length;
    }

    /// <summary>Whether the clip came to its end, or was interrupted before. A looping clip is over after its first round, but plays on.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Called once when the clip comes to its end. Not called when something else replaces it before.</summary>
    public Action? Ended { get; set; }

    /// <summary>Waits until it is over: true when the clip came to its end, false when it was interrupted.</summary>
    public Task<bool> Finished
    {
        get
        {
            finished ??= new();
            if (IsOver)
                finished.TrySetResult(cameToEnd);
            return finished.Task;
        }
    }

    internal override void Advance(float seconds, Action<ClipEvent>? tell)
    {
        var step = seconds * Speed;
        if (step == 0)
            return;
        var clip = Clip;
        // Backwards from the very start means from the end.
        if (!moved && step < 0 && Time <= 0)
            Time = clip.Length;
        var before = moved ? Time : Time - 0.0001f;
        moved = true;
        Time += step;
        if (step > 0)
            Tell(before, Time, tell);
        if (step > 0 ? Time < clip.Length : Time > 0)
            return;

        if (!clip.Loops || clip.Length <= 0)
        {
            Time = step > 0 ? clip.Length : 0;
        }
        else
        {
            Time -= MathF.Floor(Time / clip.Length) * clip.Length;
            if (step > 0)
                Tell(-1, Time, tell);
        }
        Over(true);
    }

    internal override void Collect(List<ClipShare> into, float weight) => into.Add(new(Clip, Time, weight));

    internal override void Interrupt() => Over(false);

    /// <summary>Plays again from the start, as if it were new.</summary>
    internal ClipState Renew()
    {
        (Time, Weight, Speed) = (0, 0, 1);
        (IsOver, moved, cameToEnd) = (false, false, false);
        (Ended, finished) = (null, null);
        return this;
    }

    private void Over(bool atEnd)
    {
        if (IsOver)
            return;
        (IsOver, cameToEnd) = (true, atEnd);
        if (atEnd)
            EngineConsole.Guard(Ended);
        finished?.TrySetResult(atEnd);
    }

    private void Tell(float after, float upTo, Action<ClipEvent>? tell)
    {
        if (tell is null)
            return;
        foreach (var moment in Clip.Events)
        {
            if (moment.Time > after && moment.Time <= upTo)
                EngineConsole.Guard(tell, moment);
        }
    }
}
