namespace Engine;

/// <summary>Shows objects for a while, and lets what runs on them run by the timeline.</summary>
public class ControlTrack : TimelineTrack<ControlClip>;

/// <summary>Shows an object for a while. Whatever on it can run by the time of a clip does so.</summary>
public class ControlClip : TimelineClip
{
    /// <summary>The name under which the director knows the object; empty for the one that the track acts on.</summary>
    public string Source { get; set; } = "";

    /// <summary>The object is active during the clip, and inactive before and after it.</summary>
    public bool Activates { get; set; } = true;

    public AfterClip Afterwards { get; set; } = AfterClip.Revert;

    /// <summary>Leads what runs on the objects below, too.</summary>
    public bool IncludesBelow { get; set; }

    protected internal override ClipBehaviour? CreateBehaviour(Director director, SceneObject target)
    {
        if ((Source.Length == 0 ? target : director.Find(Source)) is not { } thing)
            return null;
        var led = IncludesBelow ? thing.AllBelow<ITimeControl>(includeInactive: true) : [.. thing.Components.OfType<ITimeControl>()];
        led.Remove(director);
        return new ControlBehaviour(thing, led, Activates, Afterwards);
    }
}

/// <summary>Whether an object that a clip has shown stays active after the play.</summary>
public enum AfterClip
{
    Active = 0,
    Inactive = 1,
    /// <summary>As it was before.</summary>
    Revert = 2,
}

/// <summary>Shows an object while its clip lasts, and leads what runs on it by the time of the clip.</summary>
public class ControlBehaviour(SceneObject thing, IReadOnlyList<ITimeControl> led, bool activates, AfterClip afterwards) : ClipBehaviour
{
    private bool wasActive;

    protected internal override void OnCreated()
    {
        wasActive = thing.Active;
        // A timeline that switched its own object off would end itself.
        for (var at = Director.Transform; at is not null; at = at.Parent)
            activates &= at.Owner != thing;
        Activate(false);
    }

    protected internal override void OnPlay()
    {
        Activate(true);
        for (var i = 0; i < led.Count; i++)
            led[i].OnControlStart();
    }

    protected internal override void OnFrame(double time)
    {
        for (var i = 0; i < led.Count; i++)
            led[i].SetTime(time);
    }

    protected internal override void OnPause()
    {
        for (var i = 0; i < led.Count; i++)
            led[i].OnControlEnd();
        Activate(false);
    }

    protected internal override void OnDestroyed() =>
        Activate(afterwards switch { AfterClip.Active => true, AfterClip.Inactive => false, _ => wasActive });

    private void Activate(bool active)
    {
        if (activates && !thing.IsGone())
            thing.Active = active;
    }
}

/// <summary>Something that runs by the time of a timeline's clip instead of its own: particles, other timelines, scripts.</summary>
public interface ITimeControl
{
    void OnControlStart();

    /// <summary>Each frame, with the seconds since the start of the clip.</summary>
    void SetTime(double time);

    void OnControlEnd();
}
