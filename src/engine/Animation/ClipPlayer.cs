namespace Engine;

/// <summary>Plays one clip at a time on an object and what is below it: how windows come and go.</summary>
public sealed class ClipPlayer : Component
{
    private readonly ClipShare[] share = new ClipShare[1];
    private CurvePose? curves;

    /// <summary>Known by their names. The first is the default.</summary>
    public List<AnimationClip> Clips { get; set; } = [];

    /// <summary>Plays the default clip whenever it becomes active.</summary>
    public bool PlaysAtOnce { get; set; }

    /// <summary>Runs in frame time, whatever the game's time scale.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>The clip that was played last, with its time and its end.</summary>
    public ClipState? State { get; private set; }

    public bool IsPlaying => State is { } state && (state.Clip.Loops || !state.IsOver);

    public event Action<ClipEvent>? Happened;

    /// <summary>Plays a clip from its start: the one of that name, or the default. Null when there is none.</summary>
    public ClipState? Play(string name = "")
    {
        var clip = name.Length == 0 ? Clips.FirstOrDefault() : Clips.Find(clip => clip.Name == name);
        if (clip is null)
            return null;
        Stop();
        State = new(clip) { Weight = 1 };
        Show();
        return State;
    }

    /// <summary>Leaves everything as it is.</summary>
    public void Stop()
    {
        var before = State;
        State = null;
        before?.Interrupt();
    }

    protected internal override void OnEnabled()
    {
        World.System<Animations>().Players.Add(this);
        if (PlaysAtOnce)
            Play();
    }

    protected internal override void OnDisabled() => Stop();

    internal void Advance()
    {
        if (!IsPlaying)
            return;
        State!.Advance(IsUnscaled ? Time.UnscaledDelta : Time.Delta, Happened);
        Show();
    }

    private void Show()
    {
        if (State is null)
            return;
        share[0] = new(State.Clip, State.Time, 1);
        (curves ??= new(Owner)).Show(share);
    }
}
