namespace Engine;

/// <summary>
/// Plays single clips on an object and returns it to its controller:
/// <c>mixer.Play(wave, 0.25f).Ended = () => mixer.PlayDefault(0.25f);</c>
/// The object gets an <see cref="Animator"/> when it has none.
/// </summary>
public sealed class HybridMixer : Component
{
    /// <summary>What <see cref="PlayController"/> plays; if it names none, the animator's.</summary>
    public MixerController Controller { get; set; } = new();

    /// <summary>What it does when there is no controller and nothing else to do.</summary>
    public AnimationClip? DefaultClip { get; set; }

    public Animator Animator => field.Alive() ?? (field = Owner.GetOrAdd<Animator>());

    /// <summary>Holds the pose.</summary>
    [NotAuthored]
    public bool IsPaused { get => Animator.IsPaused; set => Animator.IsPaused = value; }

    /// <summary>The clip or controller that plays now.</summary>
    public AnimationState? Playing => Animator.States.Top;

    /// <summary>
    /// Plays a clip from its start; a looping one that plays already goes on. A fade over the whole way takes
    /// <paramref name="fade"/> seconds.
    /// </summary>
    public ClipState Play(AnimationClip clip, float fade = 0)
    {
        if (Playing is ClipState now && now.Clip == Animator.Own(clip) && now.Clip.Loops)
            return now;
        var state = new ClipState(clip, Animator);
        Animator.States.Play(state, fade);
        return state;
    }

    /// <summary>Returns to the controller; null when there is none.</summary>
    public AnimationState? PlayController()
    {
        if (Controller.Controller is not null)
            Animator.Controller = Controller.Controller;
        if (Animator.Run is not { } run)
            return null;
        if (run.Weight == 0 && !Controller.KeepStateOnStop)
            run.Restart();
        Animator.States.Play(run, Controller.FadeDuration);
        return run;
    }

    /// <summary>Returns to the controller, or without one to the default clip.</summary>
    public AnimationState? PlayDefault(float fade = 0) =>
        PlayController() ?? (DefaultClip is null ? null : Play(DefaultClip, fade));

    protected internal override void OnEnabled()
    {
        if (Playing is null or ClipState { IsOver: true, Clip.Loops: false })
            PlayDefault();
    }
}

/// <summary>How a <see cref="HybridMixer"/> returns to a controller.</summary>
public sealed class MixerController
{
    public AnimationController? Controller { get; set; }

    /// <summary>Seconds of a whole fade.</summary>
    public float FadeDuration { get; set; } = 0.25f;

    /// <summary>Goes on in the state in which it was left, instead of the first.</summary>
    public bool KeepStateOnStop { get; set; }
}
