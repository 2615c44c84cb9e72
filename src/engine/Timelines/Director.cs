namespace Engine;

/// <summary>
/// Plays a timeline on the objects of a scene: <c>director.Bind("body", hero); director.Play();</c>
/// It ends by itself, unless it is to hold or to loop.
/// </summary>
public sealed class Director : Component, ITimeControl
{
    private enum State { Stopped, Paused, Playing }

    private readonly List<ClipRun> clips = [];
    private readonly List<(AnimationTrack Track, Animator Animator)> animations = [];
    private State state;
    private double length;

    /// <summary>Where the end of a clip holds the timeline. What begins there does so when it goes on.</summary>
    private double? held;
    private bool isReady, isControlled, isShown;

    /// <summary>Another one stops what plays.</summary>
    public Timeline? Timeline
    {
        get;
        set
        {
            if (field == value)
                return;
            Stop();
            field = value;
        }
    }

    public WrapMode Wrap { get; set; } = WrapMode.None;
    public DirectorClock Clock { get; set; }

    /// <summary>Plays by itself whenever it becomes active.</summary>
    public bool PlaysAtOnce { get; set; }

    /// <summary>Which tracks act on which objects; those that aren't named here act on the director's own.</summary>
    public List<TrackBinding> Bindings { get; set; } = [];

    /// <summary>What clips refer to by name.</summary>
    public List<NamedObject> References { get; set; } = [];

    /// <summary>Seconds from the start of the timeline.</summary>
    [NotAuthored]
    public double Position { get; set; }

    /// <summary>0 holds the timeline, which still counts as playing.</summary>
    [NotAuthored]
    public float Speed { get; set; } = 1;

    /// <summary>How much the animation tracks count against what their animators do besides.</summary>
    [NotAuthored]
    public float AnimationWeight { get; set; } = 1;

    /// <summary>
    /// A second position, for the animation tracks alone: after a jump the old place plays on here and has
    /// <see cref="EchoWeight"/> of the motion until it has faded.
    /// </summary>
    [NotAuthored]
    public double EchoPosition { get; set; }

    [NotAuthored]
    public float EchoWeight { get; set; }

    public double Duration => Timeline?.Duration ?? 0;

    public bool IsPlaying => state == State.Playing;

    /// <summary>Once for each play: when it came to its end, was stopped, or its object went away.</summary>
    public event Action<Director>? Stopped;

    /// <summary>Takes effect with the next play, or with <see cref="Rebuild"/>.</summary>
    public void Bind(string track, SceneObject? target)
    {
        if (Bindings.Find(binding => binding.Track == track) is not { } binding)
            Bindings.Add(binding = new() { Track = track });
        binding.Target = target;
    }

    /// <summary>Takes effect with the next play, or with <see cref="Rebuild"/>.</summary>
    public void SetReference(string name, SceneObject? target)
    {
        if (References.Find(known => known.Name == name) is not { } reference)
            References.Add(reference = new() { Name = name });
        reference.Target = target;
    }

    public SceneObject? Find(string reference) => References.Find(known => known.Name == reference)?.Target.Alive();

    /// <summary>Begins at <see cref="Position"/>, or goes on after a pause.</summary>
    public void Play()
    {
        if (IsPlaying || Timeline is null || !IsActive)
            return;
        Prepare();
        state = State.Playing;
    }

    /// <summary>Stands still; the animation tracks keep their pose.</summary>
    public void Pause()
    {
        if (!IsPlaying)
            return;
        state = State.Paused;
        for (var i = 0; i < clips.Count; i++)
            clips[i].Leave();
    }

    public void Stop()
    {
        var played = state != State.Stopped;
        state = State.Stopped;
        Clear();
        (Position, EchoWeight) = (0, 0);
        if (played)
            EngineConsole.Guard(Stopped, this);
    }

    /// <summary>Makes all behaviours anew.</summary>
    public void Rebuild()
    {
        Clear();
        Prepare();
    }

    /// <summary>Shows what lies at <see cref="Position"/>, whether it plays or not.</summary>
    public void Evaluate()
    {
        Prepare();
        isShown = true;
        Show();
    }

    void ITimeControl.OnControlStart()
    {
        isControlled = true;
        Play();
    }

    void ITimeControl.SetTime(double time)
    {
        if (IsPlaying)
            Go(time - Position);
    }

    void ITimeControl.OnControlEnd()
    {
        isControlled = false;
        Stop();
    }

    protected internal override void OnEnabled()
    {
        World.System<Animations>().Directors.Add(this);
        if (PlaysAtOnce)
            Play();
    }

    protected internal override void OnDisabled() => Stop();

    internal void Advance()
    {
        if (IsPlaying && !isControlled && Clock != DirectorClock.Manual)
        {
            var seconds = Speed * (Clock == DirectorClock.Unscaled ? Time.UnscaledDelta : Time.Delta);
            EchoPosition += seconds;
            Go(seconds);
        }
        if (state != State.Stopped || isShown)
            ShowAnimations();
        isShown = false;
    }

    private void Go(double seconds)
    {
        var from = Position;
        var to = from + seconds;
        if (seconds > 0)
            held = null;
        // All that begins or ends on the way does so in its order and at its very moment.
        while (seconds > 0 && NextOnTheWay(to) is { } clip)
        {
            if (!clip.IsInside)
            {
                Position = Math.Max(Position, clip.Clip.Start);
                clip.Enter();
            }
            else
            {
                Position = clip.Clip.End;
                clip.End();
                if (!Stays(clip))
                    clip.Leave();
                if (Speed == 0)
                    held = Position;
            }
            if (!IsPlaying)
                return;
            // Held by a clip, or moved by one.
            if (Speed == 0)
                to = Position;
        }
        Position = Math.Clamp(to, 0, length);
        for (var i = 0; i < animations.Count && AnimationWeight > 0; i++)
        {
            if (!animations[i].Animator.IsGone())
                animations[i].Track.Tell(animations[i].Animator, from, Position);
        }
        Show();
        if (!IsPlaying || Speed == 0 || to < length)
            return;

        if (Wrap == WrapMode.None)
        {
            Stop();
        }
        else if (Wrap == WrapMode.Hold || length == 0)
        {
            state = State.Paused;
        }
        else
        {
            for (var i = 0; i < clips.Count; i++)
                clips[i].HasEnded = false;
            Position = 0;
            Go((to - length) % length);
        }
    }

    /// <summary>The first clip that begins or ends before the head comes to <paramref name="to"/>.</summary>
    private ClipRun? NextOnTheWay(double to)
    {
        ClipRun? next = null;
        var when = to;
        foreach (var clip in clips)
        {
            // After a jump back it ends once more.
            if (clip.Clip.End > Position)
                clip.HasEnded = false;
            var at = clip.IsInside ? clip.Clip.End : clip.Clip.Start;
            var isAhead = clip.Clip.End > Position || clip.IsInside || clip.Clip.Start >= Position;
            // At the same moment ends come first: one that holds the timeline holds all that would begin.
            if (!isAhead || clip.HasEnded || Waits(clip) || at > when || (at == when && next is not null && (next.IsInside || !clip.IsInside)))
                continue;
            (next, when) = (clip, at);
        }
        return next;
    }

    /// <summary>A clip at whose end the timeline stands still is still to be seen.</summary>
    private bool Stays(ClipRun clip) => Speed == 0 || Wrap == WrapMode.Hold && clip.Clip.End >= length;

    private bool Waits(ClipRun clip) => !clip.IsInside && held == Position && clip.Clip.Start == Position;

    private void Show()
    {
        for (var i = 0; i < clips.Count; i++)
        {
            var clip = clips[i];
            if (Position >= clip.Clip.Start && Position < clip.Clip.End && !Waits(clip)
                || Position == clip.Clip.End && clip.IsInside && Stays(clip))
            {
                clip.Enter();
                clip.Show(Position);
            }
            else
            {
                clip.Leave();
            }
        }
    }

    private void ShowAnimations()
    {
        foreach (var (track, animator) in animations)
        {
            if (animator.IsGone())
                continue;
            track.Show(animator, Position, AnimationWeight * (1 - EchoWeight));
            track.Show(animator, EchoPosition, AnimationWeight * EchoWeight);
        }
    }

    private void Prepare()
    {
        if (isReady || Timeline is null)
            return;
        isReady = true;
        length = Duration;
        foreach (var track in Timeline.Tracks)
        {
            var target = Bindings.Find(binding => binding.Track == track.Name)?.Target.Alive() ?? Owner;
            if (track is AnimationTrack animation)
                animations.Add((animation, target.GetOrAdd<Animator>()));
            foreach (var clip in track.AllClips)
                Prepare(clip, target);
        }
        for (var i = 0; i < clips.Count; i++)
            clips[i].Create();
    }

    private void Prepare(TimelineClip clip, SceneObject target)
    {
        try
        {
            if (clip.CreateBehaviour(this, target) is not { } behaviour)
                return;
            (behaviour.Director, behaviour.Clip, behaviour.Target) = (this, clip, target);
            clips.Add(new(behaviour));
        }
        catch (Exception e)
        {
            // The others play all the same.
            EngineConsole.Exception(e);
        }
    }

    private void Clear()
    {
        isReady = false;
        animations.Clear();
        while (clips.Count > 0)
        {
            var clip = clips[^1];
            clips.RemoveAt(clips.Count - 1);
            clip.Destroy();
        }
    }
}

/// <summary>What a director does at the end of its timeline.</summary>
public enum WrapMode
{
    /// <summary>Pauses in the last picture.</summary>
    Hold = 0,
    Loop = 1,
    /// <summary>Stops.</summary>
    None = 2,
}

public enum DirectorClock
{
    /// <summary>Follows the game's time scale.</summary>
    Game,
    Unscaled,
    /// <summary>Moves only when its time is set.</summary>
    Manual,
}

/// <summary>The object that the clips of a track act on.</summary>
public sealed class TrackBinding
{
    public string Track { get; set; } = "";
    public SceneObject? Target { get; set; }
}

/// <summary>An object of the scene under the name by which clips ask for it.</summary>
public sealed class NamedObject
{
    public string Name { get; set; } = "";
    public SceneObject? Target { get; set; }
}
