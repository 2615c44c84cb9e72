using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Drives the body below it, and the curves of clips: by a controller, by single clips that a <see cref="HybridMixer"/>
/// plays, and by timelines, which lie over both.
/// </summary>
public sealed class Animator : Component
{
    // With room for a skill over a motion that turns into another.
    private readonly List<ClipShare> clips = new(8), overlays = new(8);
    private CurvePose? curves;
    private IPosable? body;
    private (Vector3 Point, float Weight) look;

    internal readonly StateBlend States = new();

    /// <summary>The controller at work here, even while something else plays.</summary>
    internal ControllerRun? Run { get; private set; }

    /// <summary>May be exchanged while it runs; the parameters begin anew.</summary>
    public AnimationController? Controller
    {
        get => Run?.Controller;
        set
        {
            if (value == Controller)
                return;
            var plays = States.Top == Run;
            Run = value is null ? null : new(value, this);
            if (!plays)
                return;
            States.Stop();
            if (Run is not null)
                States.Play(Run, 0);
        }
    }

    /// <summary>Runs in frame time, whatever the game's time scale.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>Holds the pose.</summary>
    [NotAuthored]
    public bool IsPaused { get; set; }

    /// <summary>A moment of a clip has come: the foot is down, the blade strikes.</summary>
    public event Action<ClipEvent>? Happened;

    /// <summary>The name of the controller's state.</summary>
    public string State => Run?.State?.Name ?? "";

    public IReadOnlyList<ControllerParameter> Parameters => Run?.Controller.Parameters ?? [];

    public float GetFloat(string name) => Run?[name] ?? 0;
    public bool GetBool(string name) => GetFloat(name) != 0;

    /// <summary>Sets a parameter; nothing happens when the controller has none of that name.</summary>
    public void SetFloat(string name, float value)
    {
        if (Run is { } run)
            run[name] = value;
    }

    /// <summary>Called each frame, it brings the parameter near the value in about <paramref name="damping"/> seconds.</summary>
    public void SetFloat(string name, float value, float damping)
    {
        var now = GetFloat(name);
        SetFloat(name, damping > 0 ? value + (now - value) * MathF.Exp(-3 * Time.Delta / damping) : value);
    }

    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);
    public void SetTrigger(string name) => SetFloat(name, 1);

    /// <summary>Takes back a trigger, or a bool.</summary>
    public void ResetTrigger(string name) => SetFloat(name, 0);

    /// <summary>Turns the face toward a point of the world: 0 not at all, 1 fully. It stays so until the next call.</summary>
    public void LookAt(Vector3 point, float weight) => look = (point, Math.Clamp(weight, 0, 1));

    /// <summary>What the body below makes of a clip: its own one of that name, if it has one.</summary>
    internal AnimationClip Own(AnimationClip clip) => clip.Curves.Count == 0 && FindBody()?.Clip(clip.Name) is { } own ? own : clip;

    /// <summary>A timeline has come to a moment of a clip.</summary>
    internal void Tell(ClipEvent moment) => EngineConsole.Guard(Happened, moment);

    /// <summary>Lays a clip over everything else for this frame.</summary>
    internal void Overlay(AnimationClip clip, float time, float weight)
    {
        if (weight > 0 && IsActive)
            overlays.Add(new(clip, time, weight));
    }

    protected internal override void OnEnabled() => World.System<Animations>().Animators.Add(this);

    /// <summary>Nobody sees the end of what plays now.</summary>
    protected internal override void OnDisabled() => States.Top?.Interrupt();

    /// <summary>Finds the body, which may come later than the animator, and be exchanged.</summary>
    private IPosable? FindBody()
    {
        if ((body as EngineObject).IsGone())
            body = Owner.GetBelow<IPosable>();
        return body;
    }

    internal void Advance()
    {
        if (!IsPaused)
            States.Advance(IsUnscaled ? Time.UnscaledDelta : Time.Delta, Happened);

        var over = 0f;
        foreach (var overlay in overlays)
            over += overlay.Weight;
        clips.Clear();
        if (over < 1)
            States.Collect(clips, 1 - over);
        var rest = clips.Count > 0 ? MathF.Max(1, over) : over;
        foreach (var overlay in overlays)
            clips.Add(overlay with { Weight = overlay.Weight / rest });
        overlays.Clear();
        if (clips.Count == 0)
            return;

        var span = CollectionsMarshal.AsSpan(clips);
        (curves ??= new(Owner)).Show(span);
        if (clips.Exists(static share => share.Clip.Curves.Count == 0))
            FindBody();
        body?.Pose(span);
        body?.LookAt(look.Point, look.Weight);
    }
}

/// <summary>Something that plays on an animator: a single clip or a whole controller.</summary>
public abstract class AnimationState
{
    /// <summary>How much it counts, 0 to 1, while it fades in or out.</summary>
    public float Weight { get; internal set; }

    /// <summary>1 is as authored, 0 stands still, below 0 runs backwards.</summary>
    public float Speed { get; set; } = 1;

    internal abstract void Advance(float seconds, Action<ClipEvent>? tell);

    /// <summary>Adds the clips that it shows now, which count <paramref name="weight"/> together.</summary>
    internal abstract void Collect(List<ClipShare> into, float weight);

    /// <summary>Something else plays now, or nobody sees it any more.</summary>
    internal abstract void Interrupt();
}

/// <summary>A body with motions of its own, such as a drawn figure. An <see cref="Animator"/> on it or above it drives it.</summary>
public interface IPosable
{
    /// <summary>The body's own clip for a common name such as "attack", with its length and its moments; null when it has none.</summary>
    AnimationClip? Clip(string name) => null;

    /// <summary>Takes the pose that these clips make together; their weights add up to 1. Called each frame.</summary>
    void Pose(ReadOnlySpan<ClipShare> clips);

    /// <summary>Turns the face toward a point of the world: 0 not at all, 1 fully.</summary>
    void LookAt(Vector3 point, float weight);
}

/// <summary>Moves everything that is animated once a frame.</summary>
internal sealed class Animations : WorldSystem
{
    internal readonly ActiveList<Director> Directors = new();
    internal readonly ActiveList<ClipPlayer> Players = new();
    internal readonly ActiveList<Animator> Animators = new();

    public override Stage Stage => Stage.Animation;

    public override void Step()
    {
        // Timelines first: what they show lies over what animators do.
        Directors.Each(static director => ((Director)director).Advance());
        Players.Each(static player => ((ClipPlayer)player).Advance());
        Animators.Each(static animator => ((Animator)animator).Advance());
    }
}
