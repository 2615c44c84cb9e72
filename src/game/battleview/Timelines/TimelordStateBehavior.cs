namespace K7.BattleGUI;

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
