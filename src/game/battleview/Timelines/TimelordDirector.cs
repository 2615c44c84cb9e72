namespace K7.BattleGUI;

/// <summary>Lets the timeline of its object take over a body gradually, and give it back before it ends.</summary>
public sealed class TimelordDirector : Component
{
    private double _outTime = -1;
    private float _scheduledBlendOutDuration, fadeSeconds;
    private Action? _scheduledBlendOutCallback, faded;

    /// <summary>The one on its own object, unless somebody sets another.</summary>
    [NotAuthored]
    public Director? director
    {
        get => field.Alive();
        set
        {
            field?.Stopped -= Ended;
            field = value;
            field?.Stopped += Ended;
        }
    }

    /// <summary>What <see cref="TimelordMixer"/> plays it with.</summary>
    public float m_BlendInDuration { get; set; } = 0.1f;
    public float m_BlendOutDuration { get; set; } = 0.5f;

    /// <summary>Below 0 it is the beginning.</summary>
    public float m_StartTime { get; set; } = -1;

    /// <summary>Below 0 it is the end of the motion.</summary>
    public float m_EndTime { get; set; } = -1;
    public float m_Speed { get; set; } = 1;

    [NotAuthored] public BlendType CurrentBlend { get; set; }

    public bool IsPlaying => director is { IsPlaying: true };
    public bool IsBlending => CurrentBlend != BlendType.None;
    public bool IsBlendingIn => CurrentBlend == BlendType.In;
    public bool IsBlendingOut => CurrentBlend == BlendType.Out;

    /// <summary>Below 0 while there is something left.</summary>
    public double TimeRemaining => director is { } playing ? playing.Position - playing.Duration : 0;

    /// <summary>Ignored while something fades. <paramref name="onFinished"/> is called once, when the play has ended.</summary>
    public void Play(
        float blendInDuration, float blendOutDuration, float startTime = -1, float endTime = -1, float speed = 1,
        Action? onBlendInFinished = null, Action? onFinished = null)
    {
        if (IsBlending || director is not { Timeline: { } timeline } playing)
            return;
        (_scheduledBlendOutCallback, _scheduledBlendOutDuration) = (onFinished, blendOutDuration);
        _outTime = endTime < 0 ? MotionEnd(timeline) - blendOutDuration : Math.Max(0, endTime - blendInDuration);
        (playing.Position, playing.Speed) = (Math.Max(startTime, 0), speed);
        playing.AnimationWeight = blendInDuration > 0 ? 0 : 1;
        playing.Play();
        Fade(BlendType.In, blendInDuration, onBlendInFinished);
    }

    /// <summary>Gives the body back. Ignored while it does so already, or while a jump fades.</summary>
    public void Stop(float blendDuration, Action? onFinished = null)
    {
        if (CurrentBlend is BlendType.Out or BlendType.Seek || director is not { } playing)
            return;
        if (IsBlendingIn)
            Finish();
        if (blendDuration <= 0)
            playing.AnimationWeight = 0;
        Fade(BlendType.Out, blendDuration, onFinished);
    }

    /// <summary>Jumps to another moment; the motion from before goes on and fades. Ignored while something fades.</summary>
    public void Seek(float toTime, float blendDuration, Action? onFinished = null)
    {
        if (IsBlending || director is not { } playing)
            return;
        (playing.EchoPosition, playing.EchoWeight, playing.AnimationWeight) = (playing.Position, blendDuration > 0 ? 1 : 0, 1);
        playing.Position = toTime;
        playing.Play();
        Fade(BlendType.Seek, blendDuration, onFinished);
    }

    protected override void OnWake() => director ??= Get<Director>();

    protected override void OnUpdate()
    {
        if (director is not { } playing)
            return;
        var delta = playing.Clock == DirectorClock.Unscaled ? Time.UnscaledDelta : Time.Delta;
        if (IsBlending)
        {
            Advance(playing, fadeSeconds > 0 ? delta / fadeSeconds : 1);
        }
        else if (playing.IsPlaying && _outTime >= 0 && playing.Position >= _outTime - delta)
        {
            // A frame early: the timeline must not end by itself before the body is free.
            _outTime = -1;
            Fade(BlendType.Out, _scheduledBlendOutDuration, null);
        }
    }

    protected override void OnDestroyed()
    {
        // One that ends with this object tells nobody any more.
        if (director is not null)
            director = null;
    }

    /// <summary>When its first motion ends; without any, when all of it does.</summary>
    private static double MotionEnd(Timeline timeline)
    {
        foreach (var track in timeline.Tracks)
        {
            if (track is AnimationTrack motion)
                return motion.End;
        }
        return timeline.Duration;
    }

    private void Fade(BlendType blend, float seconds, Action? done)
    {
        (CurrentBlend, fadeSeconds, faded) = (blend, seconds, done);
        if (seconds <= 0 && director is { } playing)
            Advance(playing, 1);
    }

    private void Advance(Director playing, float step)
    {
        var isThere = false;
        switch (CurrentBlend)
        {
            case BlendType.In:
                playing.AnimationWeight = MathF.Min(1, playing.AnimationWeight + step);
                isThere = playing.AnimationWeight >= 1;
                break;
            case BlendType.Out:
                playing.AnimationWeight = MathF.Max(0, playing.AnimationWeight - step);
                isThere = playing.AnimationWeight <= 0;
                break;
            case BlendType.Seek:
                playing.EchoWeight = MathF.Max(0, playing.EchoWeight - step);
                isThere = playing.EchoWeight <= 0;
                break;
        }
        if (!isThere)
            return;
        if (IsBlendingOut && playing.IsPlaying)
            playing.Stop();
        else
            Finish();
    }

    private void Finish()
    {
        var done = faded;
        (CurrentBlend, faded) = (BlendType.None, null);
        done?.Invoke();
    }

    private void Ended(Director stopped)
    {
        Finish();
        var done = _scheduledBlendOutCallback;
        (_scheduledBlendOutCallback, _outTime) = (null, -1);
        done?.Invoke();
    }
}

/// <summary>What a <see cref="TimelordDirector"/> does to the weight of its timeline.</summary>
public enum BlendType
{
    None = 0,
    In = 1,
    Out = 2,
    /// <summary>The timeline jumped; the motion from before fades.</summary>
    Seek = 3,
}

/// <summary>Plays a timeline as soon as an animator comes into the state that has this behaviour.</summary>
public sealed class TimelordStateBehavior : StateBehaviour
{
    public Timeline? Timeline { get; set; }

    /// <summary>Who plays it; the animator's own one when it is null.</summary>
    [NotAuthored] public TimelordMixer? Timelines { get; set; }

    [NotAuthored] public bool IsActive { get; set; }

    protected override void OnEnter(Animator animator)
    {
        Timelines ??= animator.Get<TimelordMixer>();
        Timelines.Alive()?.Play(Timeline, playImmediately: true);
        animator.SetBool(Parameters.Keys.IsTimelinePlaying, true);
        IsActive = true;
    }

    protected override void OnUpdate(Animator animator)
    {
        if (IsActive && Timelines.Alive() is not { IsTimelinePlaying: true })
            animator.SetBool(Parameters.Keys.IsTimelinePlaying, false);
    }

    protected override void OnExit(Animator animator) => IsActive = false;
}
